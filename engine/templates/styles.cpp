#include "engine/templates/styles.h"

#include "engine/templates/layout_value.h"
#include "engine/widgets/widget.h"

namespace engine {

// Writes out one template: the keys of its styles take the place of the styles' names.
class Styles::Speller {
public:
    Speller(const Styles& styles, const LayoutSource& layout) : styles_(styles), layout_(layout) {}

    // Returns the template below a single key, the name of its file.
    YAML::Node all()
    {
        YAML::Node result = fresh(YAML::NodeType::Map);
        result.force_insert(layout_.file,
                            layout_.keys.IsMap() ? node(layout_.keys, {}) : layout_.keys);
        return result;
    }

private:
    // Ends the writing if it gets too deep or too long, because styles and aliases may contain
    // themselves, or one another many times over.
    class Level {
    public:
        explicit Level(Speller& speller) : speller_(speller)
        {
            constexpr int deepest = 500, most = 200'000;
            if (speller_.depth_ == deepest || ++speller_.begun_ > most)
                throw Fault("it is too large, or contains itself");
            ++speller_.depth_;
        }
        Level(const Level&) = delete;
        ~Level() { --speller_.depth_; }

    private:
        Speller& speller_;
    };

    YAML::Node node(const YAML::Node& given, std::optional<Vec2> parentSize)
    {
        const Level level(*this);
        Keys keys;
        gather(keys, given, 0);
        std::optional<Vec2> size;
        try {
            fitInto(keys, parentSize);
            if (const Key* own = find(keys, "size"))
                size = vector(*own->value);
        } catch (const std::exception&) {
            // The log reports a wrong size or place when the node is built.
        }
        YAML::Node result = fresh(YAML::NodeType::Map);
        for (const Key& key : keys) {
            const Text& name = key.name->Scalar();
            const bool isChild = key.value->IsMap() && name != "components";
            result.force_insert(*key.name,
                                isChild ? node(*key.value, size) : named(name, *key.value));
        }
        return result;
    }

    // Holds a YAML node, because assigning to the node itself would change the document that it
    // comes from.
    struct Held {
        std::shared_ptr<const YAML::Node> node;

        Held(const YAML::Node& node) : node(std::make_shared<YAML::Node>(node)) {}
        const YAML::Node& operator*() const { return *node; }
        const YAML::Node* operator->() const { return node.get(); }
    };
    struct Key {
        Held name, value;
    };
    using Keys = std::vector<Key>;

    static constexpr int deepestStyle = 16;

    // Gathers the keys of the node's styles, and behind them its own.
    void gather(Keys& keys, const YAML::Node& given, int depth)
    {
        const Level level(*this);
        for (const auto& entry : given)
            if (entry.first.Scalar() == "style")
                gatherStyles(keys, entry.second, depth);
        const size_t inherited = keys.size();
        for (const auto& entry : given)
            if (entry.first.Scalar() != "style")
                put(keys, inherited, {entry.first, entry.second});
        std::erase_if(keys, [](const Key& key) { return !key.value->IsDefined(); });
    }

    void gatherStyles(Keys& keys, const YAML::Node& names, int depth)
    {
        if (names.IsSequence()) {
            for (const YAML::Node& name : names)
                gatherStyles(keys, name, depth);
            return;
        }
        const auto style = styles_.styles_.find(names.Scalar());
        if (style == styles_.styles_.end())
            layout_.complain(names, "there is no style '" + names.Scalar() + "'");
        else if (depth == deepestStyle)
            layout_.complain(names, "the style '" + names.Scalar() + "' contains itself");
        else
            gather(keys, style->second, depth + 1);
    }

    // Puts the key in the place of an inherited one of the same name, or at the end.
    void put(Keys& keys, size_t inherited, const Key& key)
    {
        Key* present = find(std::span(keys).first(inherited), key.name->Scalar());
        if (!present)
            keys.push_back(key);
        else if (!present->value->IsMap())
            *present = key;
        else if (key.value->IsScalar() && key.value->Scalar() == "none")
            present->value = YAML::Node(YAML::NodeType::Undefined);
        else if (key.value->IsMap())
            *present = {key.name, merged(*present->value, *key.value)};
        else if (!key.value->IsNull())
            *present = key;
    }

    YAML::Node merged(const YAML::Node& below, const YAML::Node& above)
    {
        Keys keys;
        gather(keys, below, 0);
        gather(keys, above, 0);
        YAML::Node result = fresh(YAML::NodeType::Map);
        for (const Key& key : keys)
            result.force_insert(*key.name, *key.value);
        return result;
    }

    // Turns `edge` into `at`, and `inset` into `size`.
    void fitInto(Keys& keys, std::optional<Vec2> parentSize)
    {
        for (Key& key : keys) {
            const bool isEdge = key.name->Scalar() == "edge";
            if (!isEdge && key.name->Scalar() != "inset")
                continue;
            try {
                if (!parentSize)
                    throw Fault("'" + key.name->Scalar() + "' needs a parent with a size");
                key = isEdge ? Key{YAML::Node("at"), pair(place(keys, *key.value, *parentSize))}
                             : Key{YAML::Node("size"), pair(*parentSize - vector(*key.value) * 2)};
            } catch (const std::exception& problem) {
                layout_.complain(*key.name, problem.what());
                key.value = YAML::Node(YAML::NodeType::Undefined);
            }
        }
        std::erase_if(keys, [](const Key& key) { return !key.value->IsDefined(); });
    }

    // Returns the node's place at an edge of its parent. The node's own `at` counts from there and
    // is removed.
    static Vec2 place(Keys& keys, const YAML::Node& edge, Vec2 parentSize)
    {
        const Vec2 side = pivotOffset(read<Pivot>(edge));
        Vec2 place{(side.x - 0.5f) * parentSize.x, (side.y - 0.5f) * parentSize.y};
        if (Key* at = find(keys, "at")) {
            place = place + vector(*at->value);
            at->value = YAML::Node(YAML::NodeType::Undefined);
        }
        return place;
    }

    // Returns the value of a key. The name of a colour or a font size is replaced by what it stands
    // for, also within the values of components.
    YAML::Node named(const Text& key, const YAML::Node& value)
    {
        const Level level(*this);
        if (value.IsMap()) {
            YAML::Node result = fresh(YAML::NodeType::Map);
            for (const auto& entry : value)
                result.force_insert(entry.first, named(entry.first.Scalar(), entry.second));
            return result;
        }
        const bool isColor = key == "color" || key.ends_with("Color");
        if (!value.IsScalar() || (!isColor && key != "fontSize"))
            return value;
        const auto& names = isColor ? styles_.colors_ : styles_.fontSizes_;
        const auto found = names.find(value.Scalar());
        return found == names.end() ? value : YAML::Node(found->second);
    }

    static Key* find(std::span<Key> keys, const Text& name)
    {
        const auto found =
            std::ranges::find_if(keys, [&](const Key& key) { return key.name->Scalar() == name; });
        return found == keys.end() ? nullptr : &*found;
    }

    static Vec2 vector(const YAML::Node& yaml) { return read<Vec2>(yaml); }

    template<class T>
    static T read(const YAML::Node& yaml)
    {
        const Bytes packed = Outline::pack(yaml);
        return toValue(Outline::open(packed), &typeOf<T>()).template to<T>();
    }

    static YAML::Node pair(Vec2 vector) { return YAML::Node(std::vector{vector.x, vector.y}); }

    // Makes a node in the memory that all written nodes share. A node with memory of its own would
    // copy a list of all others when it is joined to them.
    YAML::Node fresh(YAML::NodeType::value type)
    {
        const YAML::Node node(type);
        styles_.made_.push_back(node);
        return node;
    }

    const Styles& styles_;
    const LayoutSource& layout_;
    int depth_ = 0, begun_ = 0;
};

bool Styles::isSection(const Text& key)
{
    return key == "styles" || key == "colors" || key == "fontSizes";
}

void Styles::add(const YAML::Node& file)
{
    const auto section = [&](const char* name) {
        return file[name] && file[name].IsMap() ? file[name] : YAML::Node();
    };
    for (const auto& entry : section("styles"))
        if (entry.second.IsMap())
            styles_[entry.first.Scalar()].reset(entry.second);
    for (const auto& entry : section("colors"))
        colors_[entry.first.Scalar()] = entry.second.Scalar();
    for (const auto& entry : section("fontSizes"))
        fontSizes_[entry.first.Scalar()] = entry.second.Scalar();
}

YAML::Node Styles::spellOut(const LayoutSource& layout) const
{
    return Speller(*this, layout).all();
}

}
