// Every dialog of the game: where its template stands, and which event, if any, opens it in whatever scene is running.
// The rows are in app/dialogs/DialogTable.cpp.
#pragma once
#include <functional>
#include <span>
#include <string_view>
#include <typeinfo>

class BaseModals;
class EventListeningBehaviour;

namespace DialogTable {

struct Row {
    std::type_info const* Class;
    // Below assets/templates/; the file is named after the class.
    std::string_view Folder;
    std::function<void(EventListeningBehaviour& listener, BaseModals& modals)> Listen;
};

std::span<Row const> Rows();

}
