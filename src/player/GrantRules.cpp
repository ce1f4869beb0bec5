#include "player/GrantRules.h"

std::map<Model::Item::Types, Model::GrantRule>& Model::GrantRules() {
    static std::map<Item::Types, GrantRule> rules;
    return rules;
}
