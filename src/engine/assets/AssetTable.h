// Pictures, templates, colours or gradients by the keys that data has for them: the frame of a rarity, the icon of a
// currency. A person writes such a table as a file in assets/tables/, and components name it:
//
//     <sprites><sprite key="gold" value="frames/gold"/><sprite key="silver" value="frames/silver"/></sprites>
//
//     std::shared_ptr<SpriteDictionary const> frames;     // frames="LeagueFrames" in the template
//     image.SetSprite(frames->Get("gold"));
//
// Pictures and templates are loaded when they are asked for, and kept only by whoever uses them.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/TemplateFields.h"
#include "engine/values/Gradient.h"

// What a row says: a colour or gradient itself, a picture or template by name.
struct SpriteName {
    std::string name;
    std::shared_ptr<Sprite const> Load() const;
};
struct TemplateName {
    std::string name;
    std::shared_ptr<Template const> Load() const;
};

template <class Value> struct AssetTableRow {
    std::string key;
    Value value;
};

template <class Value> class AssetTable {
public:
    // By the name of its file. None when there is no such table.
    static std::shared_ptr<AssetTable const> Find(std::string_view file);

    std::size_t Length() const { return rows.size(); }
    auto operator[](std::size_t index) const { return Loaded(rows.at(index).value); }
    // None when the table is empty, or the default.
    auto First() const { return Loaded(rows.empty() ? otherwise : rows.front().value); }
    // The first row with that key, or whose picture or template is itself called so. Else none, or the default.
    auto Get(std::string_view key) const {
        for (auto const& row : rows)
            if (row.key == key || IsCalled(row.value, key)) return Loaded(row.value);
        return Loaded(otherwise);
    }

private:
    friend struct Describe<AssetTable>;

    static auto Loaded(Value const& value) {
        if constexpr (requires { value.Load(); })
            return value.Load();
        else
            return value;
    }
    // "gold" is also the picture "frames/gold".
    static bool IsCalled(Value const& value, std::string_view key) {
        if constexpr (requires { value.Load(); })
            return !key.empty() && std::string_view(value.name).substr(value.name.rfind('/') + 1) == key;
        else
            return false;
    }

    std::vector<AssetTableRow<Value>> rows;
    Value otherwise{};
};

using SpriteDictionary = AssetTable<SpriteName>;
using PrefabDictionary = AssetTable<TemplateName>;
using ColorDictionary = AssetTable<Color>;
using GradientDictionary = AssetTable<Gradient>;

template <class Value> struct TemplateValue<std::shared_ptr<AssetTable<Value> const>> {
    static void Read(std::shared_ptr<AssetTable<Value> const>& place, TemplateSource const& from) {
        place = AssetTable<Value>::Find(from.Text());
        if (!place) from.Fail("names no table");
    }
};
