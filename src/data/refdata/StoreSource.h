// Makes the store of a model: `template class ReferenceStore<Model::GiftBox>;` in one source of its feature.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/ReferenceStore.h"

// A model with a depot for each language says `static constexpr bool localized = true;` in its description.
template <class Model>
concept Localized = requires {
    requires Describe<Model>::localized;
};

// Rows with a flag `Active` that is down are left out.
template <class Model>
concept CanBeInactive = requires {
    requires std::is_same_v<decltype(Model::Active), bool>;
};

template <class Model> Com::Tarv::RefData::RowStore& ReferenceStore<Model>::Store() {
    static bool (*active)(void const*) = nullptr;
    if constexpr (CanBeInactive<Model>) active = [](void const* row) { return static_cast<Model const*>(row)->Active; };

    static Com::Tarv::RefData::RowStore store({
        .record = Com::Tarv::RefData::RecordTypeOf<Model>(),
        .localized = Localized<Model>,
        .make = []() -> std::shared_ptr<void> { return std::make_shared<Model>(); },
        .reference = [](void const* row) -> std::string const& { return static_cast<Model const*>(row)->Reference; },
        .active = active,
        .prepare = [](void* row) { Prepare(*static_cast<Model*>(row)); },
    });
    return store;
}
