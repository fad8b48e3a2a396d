/*
 * Turns packed layouts and view classes into trees of nodes. Layouts indexes the layouts by
 * template name; build() looks one up, pairs it with its view, makes the root and lets a
 * TreeBuilder do the rest, which calls build() again for the rows it meets. The list `outer` grows
 * with each level: it tells rows from panels and stops a template that contains itself.
 */
#include "engine/templates/template.h"

#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/base/letter_case.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/reflection/bases.h"
#include "engine/templates/layout_source.h"
#include "engine/templates/layout_value.h"
#include "engine/templates/layouts.h"
#include "engine/templates/tree_builder.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::string_view viewEnding = "Data";

// Returns whether the class is a view. This is asked for every class, so it doesn't use isA(),
// which would make the registry prepare each of them for use.
bool isView(const Class& type)
{
    return type.create && std::string_view(type.name).ends_with(viewEnding) &&
           derivesFrom(*type.info, typeid(Component));
}

// Returns the name of a view's template, such as "shoppanel" for ShopPanelData.
Text templateOf(const Class& view)
{
    std::string_view name = view.name;
    name.remove_suffix(viewEnding.size());
    // Needs a name that isView() has accepted, because the suffix is cut off unchecked. Without a
    // dot, rfind() returns npos, and npos + 1 is 0, so the whole name is kept; game.ShopPanelData
    // gives shoppanel.
    return lowerCase(Text(name.substr(name.rfind('.') + 1)));
}

const Class* findView(const Text& templateName)
{
    // Built at the first call and then kept. If two views lead to the same template name,
    // emplace() keeps the one that the registry lists first.
    static const auto views = [] {
        std::unordered_map<Text, const Class*> views;
        for (const Class* type : Registry::classes())
            if (isView(*type))
                views.emplace(templateOf(*type), type);
        return views;
    }();
    const auto found = views.find(templateName);
    return found == views.end() ? nullptr : found->second;
}

// Runs after the tree is built, so the frame is neither stacked among the widgets nor counted in
// the area that they cover.
void addFrame(const Ref<Node>& root, Rect area)
{
    const Ref<Node> frame = Node::create("background", root);
    frame->setLayer(root->layer());
    frame->setLocalPosition({area.x + area.width / 2, area.y + area.height / 2});
    frame->moveFirst();
    const auto sprite = frame->add<Sprite>();
    sprite->setSpriteName("panel");
    sprite->setSize(int(area.width), int(area.height));
    sprite->setDepth(-1000);
}

Layout open(const Bytes& packed)
{
    for (const auto& [file, keys] : Outline::open(packed).entries())
        return {Text(file.text()), keys};
    throw Fault("a layout is empty");
}

// Collects the names of the templates for rows, which stand behind the keys "template".
void collectRows(const Outline& keys, List<Text>& rows)
{
    for (const Outline& item : keys.items())
        collectRows(item, rows);
    for (const auto& [key, value] : keys.entries())
        if (value.isText() && key.text() == "template")
            rows.add(Text(value.text()));
        else
            collectRows(value, rows);
}

}

void Layout::complain(const Outline& where, const Text& problem) const
{
    Log::error(file + ":" + std::to_string(where.line()) + ": " + problem);
}

// byName_ points into ownPacked_ and into the given files, so the files must outlive this object.
Layouts::Layouts(std::span<const ResourceFile> files)
    : files_(files), ownPacked_(packLayouts(files))
{
    for (const auto& some : {std::span<const ResourceFile>(ownPacked_), files})
        for (const ResourceFile& file : some)
            if (file.name.ends_with(".layout"))
                byName_.set(resourceName(file.name), &file.content);
}

List<Text> Layouts::names() const
{
    List<Text> names = byName_.keys();
    List<Text> laidOut;  // views whose template has another name
    for (const auto& [name, packed, removed] : byName_)
        laidOut.add(open(*packed).keys["view"].as<Text>(""));
    // A layout `shop` with `view: ShopPanelData` keeps that class from being listed once more as
    // shoppanel.
    for (const Class* type : Registry::classes())
        if (isView(*type) && !widgetFields(*type).empty() && !laidOut.contains(type->name))
            if (const Text name = templateOf(*type); !byName_.has(name))
                names.add(name);
    return names;
}

List<Text> Layouts::namesIn(const Text& file) const
{
    List<Text> names;
    for (const auto& [name, packed, removed] : byName_)
        if (open(*packed).file == file)
            names.add(name);
    return names;
}

std::vector<ResourceFile> Layouts::packedFor(List<Text> templates) const
{
    std::vector<ResourceFile> files;
    templates = templates.clone();
    // The list grows while the loop runs over it: for shop with rows of shoprow, the second pass
    // packs shoprow and looks for rows in that. Names already listed aren't added again, so
    // templates that contain one another don't keep the loop going.
    for (int i = 0; i < templates.size(); ++i)
        if (const Bytes* packed = byName_.get(templates[i], nullptr)) {
            files.push_back({templates[i] + ".layout", *packed});
            List<Text> rows;
            collectRows(Outline::open(*packed), rows);
            for (const Text& row : rows)
                if (templates.indexOf(row) < 0)
                    templates.add(row);
        }
    return files;
}

Ref<Node> Layouts::build(const Text& name, const List<Text>& outer) const
{
    const Bytes* packed = byName_.get(name, nullptr);
    // A view without a layout is built from no keys, and complaints then give the template's name
    // in place of a file.
    const Layout layout = packed ? open(*packed) : Layout{name, {}};
    const bool isRow = !outer.empty();
    const Outline named = layout.keys["view"];
    const Class* view = named ? Registry::find(named.as<Text>()) : findView(name);
    if (named && (!view || !view->create || !isA(*view, typeid(Component))))
        layout.complain(named, "there is no view " + named.as<Text>());
    if (!view && !packed)
        return nullptr;
    if (outer.indexOf(name) >= 0)
        throw Fault("the template " + name + " contains itself");
    // Rows come through here too, in the midst of another build. A reset for them would undo the
    // limit for the whole tree.
    if (!isRow)
        nodes_ = 0;
    countNode();

    const Ref<Node> root = Node::createTemplate(name);
    Ref<Component> component;
    if (view) {
        // Set before the children are made, as they take their parent's layer.
        root->setLayer(layerNumber("Quill"));
        if (!isRow)
            root->add<Panel>();
        component = root->add(view->name);
    }
    // A clone, so that this name doesn't get into the caller's list. A second row of the same
    // template would otherwise look like one that contains itself.
    List<Text> within = outer.clone();
    within.add(name);
    const Rect area = TreeBuilder(*this, layout, within).build(root, component, layout.keys);
    if (view && !isRow && layout.keys["background"].text() != "none")
        addFrame(root, area);
    return root;
}

void Layouts::countNode() const
{
    // The 50,001st node throws. Rows count along with the template around them, so nesting and a
    // huge `count` meet the same limit.
    constexpr int most = 50'000;
    if (++nodes_ > most)
        throw Fault("the template is too large");
}

Ref<Node> buildTemplate(const Text& name, std::span<const ResourceFile> layouts)
{
    return Layouts(layouts).build(name);
}

List<Ref<Node>> buildScene(std::span<const ResourceFile> files)
{
    const Layouts layouts(files);
    List<Ref<Node>> nodes;
    // Only the file's name matters here. Each node is an outermost build and so has a node limit
    // of its own.
    for (const ResourceFile& file : files)
        if (file.name.ends_with(".template"))
            nodes.add(layouts.build(resourceName(file.name)));
    return nodes;
}

List<Ref<Node>> readScene()
{
    const Text path = Device::packagePath() + "/scene.assetbundle";
    const auto content = readFile(path);
    const auto scene = Bundle::read(content.value_or(Bytes()), path);
    return scene ? buildScene(scene->files()) : List<Ref<Node>>();
}

}
