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
    std::optional<int64_t> gain;  // what the next level adds; none if that is nothing
};

// Returns the attributes of this level with what the next one adds to each. An attribute that only
// the next level has begins at 0. If a code comes twice, the first is compared with the first.
List<AttributeLine> attributeLines(const Attributes& now, const Attributes& next = {});

// The row that most panels use: `attrLine_pref: {template: attributeline}`.
class AttributeRow : public Component {
public:
    void show(const AttributeLine& line);
    void placeGain();  // moves the gain behind a long value; after `show`, only for other words

    Ref<Label> name_lbl, value_lbl, add_lbl;

private:
    std::optional<float> gainPlace_;  // where the layout has the gain
};
void showAttributes(const AnyNode& parent, const Ref<AttributeRow>& blueprint,
                    const List<AttributeLine>& lines);

// Labels in a layout that show attributes, with the first of each list for the first attribute.
// Without `values`, the names show the values too. Labels that are left over are emptied.
struct AttributeLabels {
    List<Ref<Label>> names, values, gains;
    List<Ref<Node>> arrows;  // arrows beside the gains, hidden where there is no gain
    Text plus = "+";
};
void showAttributes(const AttributeLabels& labels, const List<AttributeLine>& lines);
