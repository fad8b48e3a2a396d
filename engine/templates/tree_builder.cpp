/*
 * Builds the nodes below a template's root from the keys of its layout and connects them with the
 * view. build() keeps a fixed order: it applies the keys, which creates children recursively,
 * fills the view's fields that are still open, resolves the links, and last stacks what has no
 * place. The members filled_, links_ and placed_ carry what one step leaves for the next. A widget
 * of the client's own class gets a nested TreeBuilder, and a row goes back through Layouts.
 */
#include "engine/templates/tree_builder.h"

#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/templates/binding.h"
#include "engine/templates/field_reader.h"
#include "engine/templates/furnish.h"
#include "engine/templates/layout_value.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/rows.h"
#include "engine/widgets/scroll.h"

#include <algorithm>

namespace engine {

namespace {

// apply() passes over these: Layouts::build() reads `view` and `background`, widgetClass() reads
// `type`, and addChild() reads `count`.
const std::set<Text> readBefore{"view", "type", "count", "background"};
const std::set<Text> events{"click",   "press",       "drag",   "dragStart",
                            "dragEnd", "doubleClick", "change", "submit"};

bool isOfEngine(const Class& type)
{
    return std::string_view(type.name).starts_with("engine.");
}

bool isNode(const Class& type)
{
    return isA(type, typeid(Node));
}

// Returns whether a field of this class gets a widget even if the layout doesn't mention it. A
// field for another view or a camera doesn't: the running panel fills it.
bool comesByItself(const Class& type)
{
    if (isNode(type))
        return true;
    // Component itself is left out because views derive from it too. With it, a field for another
    // view would get a widget.
    const auto isWidget = [](const Class* one) {
        return isOfEngine(*one) && isA(*one, typeid(Component)) &&
               one != Registry::find(typeid(Component));
    };
    return type.create && !isA(type, typeid(Camera)) &&
           (isWidget(&type) || std::ranges::any_of(Registry::bases(type), isWidget));
}

Ref<Node> findBelow(const Ref<Node>& top, const Text& name)
{
    for (const Ref<Node>& child : top->children())
        if (const Ref<Node> found = child->findBelow(name))
            return found;
    return nullptr;
}

// Places a grid so that its first cell stands in the upper left corner of the area.
void startGrid(Grid& grid, Rect area)
{
    // For an area that starts at (-200, -150) with 400 x 300, and cells of 100 x 80, the grid's
    // node goes to (-150, 110), the middle of the first cell.
    grid.node()->setLocalPosition(
        {area.x + grid.cellWidth / 2, area.y + area.height - grid.cellHeight / 2});
}

// Returns the node's component of that type, which its widget may have brought, or adds one.
Ref<Component> componentOf(const Ref<Node>& node, const Text& type)
{
    const Class* named = Registry::find(type);
    for (const Ref<Component>& component : node->components())
        if (&Registry::classOf(*component) == named)
            return component;
    return node->add(type);
}

Vec3 toVector(const Outline& said)
{
    return toValue(said, &typeOf<Vec3>()).exact<Vec3>();
}

Vec2 toSize(const Outline& said)
{
    return toValue(said, &typeOf<Vec2>()).exact<Vec2>();
}

}

std::vector<WidgetField> widgetFields(const Class& view)
{
    // The fields of the bases come first and the view's own last. stackFree() relies on this
    // order.
    std::vector<const Class*> types(Registry::bases(view).begin(), Registry::bases(view).end());
    std::ranges::reverse(types);
    types.push_back(&view);

    std::vector<WidgetField> fields;
    for (const Class* type : types) {
        if (isOfEngine(*type))
            continue;
        for (const Field& field : type->fields) {
            const auto [target, isList] = referenceType(field.type());
            if (target && !field.isStatic && (isNode(*target) || isA(*target, typeid(Component))))
                fields.push_back({field.name, target, isList});
        }
    }
    return fields;
}

Rect TreeBuilder::build(const Ref<Node>& root, const Ref<Component>& view, const Outline& keys,
                        const List<Ref<Component>>& around)
{
    root_ = root;
    view_ = view;
    listeners_ = around.clone();
    if (view) {
        // The view goes in front, so its methods win over those of the same name in the components
        // around it.
        listeners_.insert(0, view);
        fields_ = widgetFields(Registry::classOf(*view));
    }
    describe(root, keys);
    // Fields for lists stay as they are, since nothing says how many widgets they would need.
    for (const WidgetField& field : fields_)
        if (!filled_.contains(field.name) && !field.isList)
            fillFromTree(field);
    // This waits until the nodes exist, since a path may lead to one that comes later in the
    // layout or that fillFromTree() has made.
    for (const Link& link : links_)
        resolve(link);
    return view ? stackFree(root, keys) : Rect();
}

void TreeBuilder::describe(const Ref<Node>& node, const Outline& keys)
{
    for (const auto& [key, value] : keys.entries())
        try {
            apply(node, Text(key.text()), value);
        } catch (const std::exception& problem) {
            layout_.complain(key, problem.what());
        }
    // Done after the keys, because the ground depends on the colour that they may set.
    if (const auto label = node->component<Label>(); label && !keys["ground"])
        label->setGround(groundFor(label->color()));
}

// The order of the tests decides what a key means. place() and show() return whether they took it.
// Then come events and the special keys, then children, which have keys or nothing as value. At
// the root, a field of the view wins over a member of a widget. Once lacksModel_ is set, further
// keys are passed over without a complaint.
void TreeBuilder::apply(const Ref<Node>& node, const Text& key, const Outline& value)
{
    if (readBefore.contains(key) || lacksModel_ || place(node, key, value) ||
        show(node, key, value))
        return;
    if (events.contains(key))
        for (const Text& method : value.texts())
            bindEvent(node, key, method);
    else if (key == "components")
        addComponents(node, value);
    else if (key == "text" && !node->component<TextInput>())
        placed_.insert(setCaption(node, value.as<Text>()).get());
    else if (key == "caption" && node->component<Picture>() && !fieldNamed(key)) {
        const Ref<Label> caption = captionOf(node);
        // Kept because the caption's keys may replace the words that it already shows.
        const Text words = caption->text();
        placed_.insert(caption->node().get());
        describe(caption->node(), value);
        if (caption->text().empty())  // a style of texts brings an empty text
            caption->setText(words);
    } else if (value.isKeys() || value.isEmpty())
        addChild(node, key, value);
    else if (node == root_ && fieldNamed(key)) {
        // Marked even for `none`, so that fillFromTree() doesn't make a widget after all.
        filled_.insert(key);
        if (value.text() != "none")
            setMember(view_, key, value);
    } else
        setMember(node, key == "sprite" ? "spriteName" : key, value);
}

// Takes the keys for the node itself and returns false for others, also for `depth` on a node
// without a widget. A single number for `rotation` turns about the z axis, so 90 gives (0, 0, 90);
// for `scale`, 2 gives (2, 2, 2).
bool TreeBuilder::place(const Ref<Node>& node, const Text& key, const Outline& value)
{
    if (key == "at") {
        node->setLocalPosition(toVector(value));
        placed_.insert(node.get());
    } else if (key == "rotation")
        node->setLocalEuler(value.isText() ? Vec3(0, 0, value.as<float>()) : toVector(value));
    else if (key == "scale")
        node->setLocalScale(value.isText() ? Vec3(1, 1, 1) * value.as<float>() : toVector(value));
    else if (key == "size")
        resize(node, toSize(value));
    else if (key == "depth" && node->component<Widget>())
        raise(node, value.as<int>());
    else if (key == "layer")
        node->setLayerBelow(value.as<Text>());
    else if (key == "tag")
        node->setTag(value.as<Text>());
    else if (key == "hidden")
        node->setActive(!value.as<bool>());
    else
        return false;
    return true;
}

void TreeBuilder::addComponents(const Ref<Node>& node, const Outline& components)
{
    // A member that fails ends the work on its component, but the next component still gets its
    // values.
    for (const auto& [type, members] : components.entries())
        try {
            const Ref<Component> component = componentOf(node, Text(type.text()));
            for (const auto& [key, value] : members.entries())
                setMember(component, Text(key.text()), value);
        } catch (const std::exception& problem) {
            layout_.complain(type, problem.what());
        }
}

void TreeBuilder::bindEvent(const Ref<Node>& node, const Text& event, const Text& method)
{
    // The first listener with the method gets the event. As a nested builder also has the
    // listeners around it, a button in a client's widget can call a method of the view outside.
    for (const Ref<Component>& listener : listeners_)
        if (Registry::has(*listener, method)) {
            const auto binding = node->add<EventBinding>();
            binding->event = event;
            binding->target = listener;
            binding->method = method;
            return makeTouchable(node);
        }
    throw Fault("the view has no method " + method);
}

void TreeBuilder::setMember(const Ref<Node>& node, const Text& key, const Outline& value)
{
    for (const Ref<Component>& component : node->components())
        if (hasMember(*component, key))
            return setMember(component, key, value);
    throw Fault("'" + node->name() + "' has no " + key);
}

// There are three ways. Values with `template` build rows, whose parts go into the member now.
// Keys, and references to anything but assets, wait in links_ until the nodes exist. The rest,
// such as a number or the name of an asset, is read at once.
void TreeBuilder::setMember(const Ref<Component>& component, const Text& key, const Outline& value)
{
    const Class& owner = Registry::classOf(*component);
    if (!hasMember(*component, key))
        throw Fault(Text(owner.name) + " has no " + key);
    const Type* type = memberType(owner, key);
    const Class* target = type ? referenceType(*type).target : nullptr;
    const auto isRow = [&](const Outline& said) { return target && said["template"]; };
    // The first item decides for the whole list, so [{template: a}, {template: b}] counts as rows.
    // An empty list is judged as itself.
    const Outline first = value.isList() && value.size() > 0 ? value[0] : value;
    if (isRow(value))
        Registry::set(*component, key, partOf(buildRow(value["template"]), *target));
    else if (isRow(first)) {
        ValueList parts;
        for (const Outline& item : value.items())
            parts.add(partOf(buildRow(item["template"]), *target));
        Registry::set(*component, key, parts);
    } else if (first.isKeys() || (target && !isA(*target, typeid(Asset))))
        links_.push_back({component, key, value});
    else
        FieldReader(layouts_.files(), root_).set(*component, key, value);
}

// Runs after describe() has returned, so it must report its failures itself; one bad link doesn't
// stop the others.
void TreeBuilder::resolve(const Link& link)
try {
    if (!lacksModel_)
        FieldReader(layouts_.files(), root_).set(*link.object, link.member, link.value);
} catch (const std::exception& problem) {
    layout_.complain(link.value, problem.what());
}

void TreeBuilder::addChild(Ref<Node> parent, const Text& path, const Outline& keys)
{
    if (const Ref<Node> node = modelNode(parent, path))
        return describe(node, keys);
    // Level/level_lbl finds or creates the node Level and goes on with level_lbl below it. Only
    // the last part is then compared with the view's fields, so a field can be filled from a
    // deeper node.
    if (const size_t slash = path.find('/'); slash != path.npos) {
        const Text first = path.substr(0, slash);
        Ref<Node> between = parent->find(first);
        if (!between)
            between = createWidget(first, parent, nullptr, {});
        return addChild(between, path.substr(slash + 1), keys);
    }
    const WidgetField* field = fieldNamed(path);
    List<Ref<Node>> nodes;
    // A row doesn't become a child of the parent. The view reaches it through the field, so there
    // must be one.
    if (const Outline row = keys["template"]) {
        if (!field)
            throw Fault("the view has no field " + path);
        nodes.add(buildRow(row));
    } else
        for (int i = 0; i < keys["count"].as<int>(1); ++i) {
            const Ref<Node> node = createWidget(path, parent, widgetClass(field, keys), keys);
            // Offsets count from the first node: with a width of 60, the second stands 64 to its
            // right and the third 128.
            if (i > 0 && keys["at"])  // to the right of the first
                node->setLocalPosition(nodes[0]->localPosition() +
                                       Vec3(float(i) * (extentOf(node).width + 4), 0));
            nodes.add(node);
        }
    // A field that is no list gets the first node. A count of 0 leaves it unset, but marked as
    // filled.
    if (field)
        fill(*field, nodes);
}

// Creates a node with its widget. If the widget is a component of the client's own, its fields are
// filled with widgets below the node, as for a view.
Ref<Node> TreeBuilder::createWidget(const Text& name, const Ref<Node>& parent, const Class* widget,
                                    const Outline& keys)
{
    layouts_.countNode();
    const Ref<Node> node = Node::create(name, parent);
    node->setLayer(parent->layer());
    const Ref<Component> component = furnish(node, widget);
    if (keys["sprite"] && node->find("caption"))
        setCaption(node, {});  // a button shows its name only if it has no picture of its own
    // The children that furnish() made belong to the widget and keep their places. This must come
    // before the keys add children that may need stacking.
    for (const Ref<Node>& part : node->children())
        placed_.insert(part.get());

    if (component && !isOfEngine(*widget)) {
        List<Text> outer = outer_.clone();
        // fillFromTree() looks for the class in this list, so a widget with a field of its own
        // class doesn't create itself without end.
        outer.add(widget->name);
        TreeBuilder(layouts_, layout_, outer).build(node, component, keys, listeners_);
        // The nested builder noted the place in its own placed_, so this one has to note it too.
        if (keys["at"])
            placed_.insert(node.get());
    } else {
        describe(node, keys);
        stackFree(node, keys);
    }
    if (const auto sprite = node->component<Sprite>(); sprite && keys["sprite"] && !keys["size"])
        sprite->fitToPixels();
    if (node->component<Widget>() && node->component<BoxCollider>())
        makeTouchable(node);  // once more, as the widget may have grown
    return node;
}

// Returns the class of a widget: the one that the layout names, or that of the view's field, or the
// one for which the keys `sprite` and `text` stand.
const Class* TreeBuilder::widgetClass(const WidgetField* field, const Outline& keys) const
{
    // The layout's type wins over the field's, and the field's over the keys. A field for a plain
    // node names no widget, so there the keys decide. Null leaves the choice to furnish(), also
    // for a text with `click`.
    if (const Outline type = keys["type"]) {
        const Class* named = Registry::find(type.as<Text>());
        if (!named || !named->create || !isA(*named, typeid(Component)))
            throw Fault("there is no widget " + type.as<Text>());
        return named;
    }
    if (field && !isNode(*field->target))
        return field->target;
    if (keys["sprite"])
        return Registry::find(typeid(Sprite));
    return keys["text"] && !keys["click"] ? Registry::find(typeid(Label)) : nullptr;
}

Ref<Node> TreeBuilder::buildRow(const Outline& name) const
{
    const auto row = make<Row>();
    row->node = layouts_.build(name.as<Text>(), outer_);
    if (!row->node)
        throw Fault("there is no template " + name.as<Text>());
    // The row is built without a parent, so the Rows component of the root holds it. It is added
    // with the first row.
    auto rows = root_->component<Rows>();
    if (!rows)
        rows = root_->add<Rows>();
    rows->rows.add(row);
    return row->node;
}

const WidgetField* TreeBuilder::fieldNamed(const Text& name) const
{
    const auto found = std::ranges::find(fields_, name, &WidgetField::name);
    return found == fields_.end() ? nullptr : &*found;
}

void TreeBuilder::fill(const WidgetField& field, const List<Ref<Node>>& nodes)
{
    ValueList parts;
    for (const Ref<Node>& node : nodes) {
        parts.add(partOf(node, *field.target));
        // Thrown before the field is marked or set, so fillFromTree() still gets its turn.
        if (!parts[parts.size() - 1])
            throw Fault("'" + node->name() + "' is no " + field.target->name);
    }
    filled_.insert(field.name);
    if (field.isList)
        Registry::set(*view_, field.name, parts);
    else if (!parts.empty())
        Registry::set(*view_, field.name, parts[0]);
}

// Fills a field that the layout doesn't mention: with a node of that name further below, with the
// template's own panel, or with a new widget.
void TreeBuilder::fillFromTree(const WidgetField& field)
{
    // A node of the right name but the wrong kind is passed over, and the next ways are tried. A
    // class that is already in outer_ gets no new widget here, and the field stays unset.
    if (const Ref<Node> found = findBelow(root_, field.name); found && partOf(found, *field.target))
        fill(field, {found});
    else if (isA(*field.target, typeid(Panel)) && root_->component<Panel>())
        fill(field, {root_});
    else if (comesByItself(*field.target) && outer_.indexOf(field.target->name) < 0)
        fill(field,
             {createWidget(field.name, root_, isNode(*field.target) ? nullptr : field.target, {})});
}

// Places the children that have no place yet, unless a grid places them. Returns the area that the
// children cover.
Rect TreeBuilder::stackFree(const Ref<Node>& parent, const Outline& keys)
{
    if (parent->component<ChildLayout>())
        return {};
    List<Ref<Node>> free, others;
    for (const Ref<Node>& child : parent->children())
        if (placed_.contains(child.get()))
            others.add(child);
        else if (const auto grid = child->component<Grid>();
                 grid && parent->component<ScrollView>())
            startGrid(*grid, extentOf(parent));
        else if (!child->below<Renderer>(true))  // a part of a model or an effect stays where it is
            free.add(child);
    // They stand in the order of the view's fields. Those without a field come last.
    free.sort([this](const Ref<Node>& a, const Ref<Node>& b) {
        // An earlier field gives an earlier position and compares as less. An unknown name gives
        // end(), which is behind all fields.
        return std::ranges::find(fields_, a->name(), &WidgetField::name) <
               std::ranges::find(fields_, b->name(), &WidgetField::name);
    });
    const Outline size = keys["size"];
    return stack(free, others, size ? toSize(size) : Vec2());
}

}
