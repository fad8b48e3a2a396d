#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"
#include "tables/DBVectorL2.h"
#include "ui/kit/any_node.h"

#include <optional>

namespace engine {
class Label;
}

// Attributes with their values, from any form that tables and messages have for them.
struct Attributes {
    struct Entry {
        int32_t code = 0;
        int64_t value = 0;
    };
    std::vector<Entry> entries;

    int64_t fightPower() const;

    Attributes() = default;
    Attributes(const Text& pairs);  // "1;200|2;35"
    Attributes(const List<DBVector2>& pairs);
    Attributes(const List<DBVectorL2>& pairs);
    template<std::integral Number>
    Attributes(const Map<int32_t, Number>& values)
    {
        for (const auto& [code, value, _] : values)
            entries.push_back({code, value});
    }
    template<class Message>
    Attributes(const List<Ref<Message>>& attributes)
    {
        for (const Ref<Message>& attribute : attributes)
            entries.push_back(entryOf(*attribute));
    }

private:
    template<class Message>
    static Entry entryOf(const Message& attribute)
    {
        if constexpr (requires { attribute.nAttrKey; })
            return {attribute.nAttrKey, attribute.nAttrValue};
        else if constexpr (requires { attribute.nAttrType; })
            return {attribute.nAttrType, attribute.nValue};
        else if constexpr (requires { attribute.nKey; })
            return {attribute.nKey, attribute.nValue};
        else
            return {attribute.key, attribute.value};
    }
};

// One attribute as a panel shows it.
struct AttributeLine {
    int32_t code = 0;
    int64_t value = 0;
    std::optional<int64_t> gain;  // of the next level; none where it adds nothing
};

// Those of this level with what the next one adds. Attributes that only the next one has begin at
// 0. Where a code comes twice, the first goes with the first.
List<AttributeLine> attributeLines(const Attributes& now, const Attributes& next = {});

// The row that most panels use: `attrLine_pref: {template: attributeline}`.
class AttributeRow : public Component {
public:
    void show(const AttributeLine& line);

    Ref<Label> name_lbl, value_lbl, add_lbl;
};
void showAttributes(const AnyNode& parent, const Ref<AttributeRow>& blueprint,
                    const List<AttributeLine>& lines);

// Labels that stand in the layout, the first of each list for the first line. Names without values
// show both. Those that are left over are emptied.
struct AttributeLabels {
    List<Ref<Label>> names, values, gains;
    List<Ref<Node>> arrows;  // beside the gains
    Text plus = "+";
};
void showAttributes(const AttributeLabels& labels, const List<AttributeLine>& lines);
