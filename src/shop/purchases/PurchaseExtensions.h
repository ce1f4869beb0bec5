// What a purchase costs, as a label says it: in the store's own words for real money, else the bare number.
#pragma once
#include <string>

namespace Model {
struct Purchase;
}

namespace PurchaseExtensions {
std::string PriceString(Model::Purchase const& purchase);
}
