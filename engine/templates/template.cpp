#include "engine/templates/template.h"

#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/base/letter_case.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/templates/layout_value.h"
#include "engine/templates/layouts.h"
#include "engine/templates/styles.h"
#include "engine/templates/tree_builder.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

#include <algorithm>

namespace engine {

namespace {

// "shoppanel" for the class ShopPanelData.
Text templateOf(const Class& view)
{
    Text name = view.name;
    name.erase(0, name.rfind('.') + 1);
    name = lowerCase(name);
    if (name.ends_with("data"))
        name.erase(name.size() - 4);
    return name;
}

bool isView(const Class& type)
{
    return type.create && std::string_view(type.name).ends_with("Data") &&
           isA(type, typeid(Component));
}

const Class* findView(const Text& templateName)
{
    for (const Class* type : Registry::classes())
        if (templateOf(*type) == templateName && isView(*type))
            return type;
    return nullptr;
}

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

bool isStylesFile(const Text& path)
{
    return path == "styles.yaml" || path.ends_with("/styles.yaml");
}

// No keys where the file is damaged.
YAML::Node parse(const ResourceFile& file)
{
    try {
        const YAML::Node root = YAML::Load(Text(file.content.begin(), file.content.end()));
        if (root.IsMap())
            return root;
        if (!root.IsNull())
            Layout{file.name, {}}.complain(root, "a template needs keys");
    } catch (const YAML::Exception& problem) {
        Log::error(file.name + ":" + std::to_string(problem.mark.line + 1) + ": " + problem.msg);
    }
    return YAML::Node(YAML::NodeType::Map);
}

// The names behind all keys "template" in a layout.
void collectRows(const YAML::Node& keys, List<Text>& rows)
{
    if (keys.IsSequence())
        for (const YAML::Node& item : keys)
            collectRows(item, rows);
    if (!keys.IsMap())
        return;
    for (const auto& entry : keys)
        if (entry.second.IsScalar() && entry.first.as<Text>("") == "template")
            rows.add(entry.second.Scalar());
        else
            collectRows(entry.second, rows);
}

}

void Layout::complain(const YAML::Node& where, const Text& problem) const
{
    Log::error(file + ":" + std::to_string(where.Mark().line + 1) + ": " + problem);
}

Layouts::Layouts(std::span<const ResourceFile> files) : files_(files)
{
    Styles common;
    for (const ResourceFile& file : files)
        if (isStylesFile(file.name)) {
            common.add(parse(file));
            stylesFiles_.add(file.name);
        }
    for (const ResourceFile& file : files)
        if (file.name.ends_with(".yaml") && !isStylesFile(file.name))
            add({file.name, parse(file)}, common);
}

void Layouts::add(const Layout& file, Styles styles)
{
    styles.add(file.keys);
    for (const auto& entry : file.keys) {
        const auto name = entry.first.as<Text>("");
        if (!entry.second.IsMap() && !entry.second.IsNull())
            file.complain(entry.first, "a template needs keys");
        else if (!Styles::isSection(name) && !byName_.has(name))
            byName_.set(name, {file.file, styles.spellOut({file.file, entry.second})});
    }
}

List<Text> Layouts::names() const
{
    List<Text> names = byName_.keys();
    List<Text> laidOut;  // views whose template has another name
    for (const auto& entry : byName_)
        laidOut.add(std::as_const(entry.value.keys)["view"].as<Text>(""));
    for (const Class* type : Registry::classes())
        if (isView(*type) && !widgetFields(*type).empty() && !laidOut.contains(type->name))
            if (const Text name = templateOf(*type); !byName_.has(name))
                names.add(name);
    return names;
}

List<Text> Layouts::filesOf(const Text& name) const
{
    List<Text> templates{name}, files = stylesFiles_.clone();
    for (int i = 0; i < templates.size(); ++i)
        if (const Layout* layout = byName_.find(templates[i])) {
            if (files.indexOf(layout->file) < 0)
                files.add(layout->file);
            List<Text> rows;
            collectRows(layout->keys, rows);
            for (const Text& row : rows)
                if (templates.indexOf(row) < 0)
                    templates.add(row);
        }
    return files;
}

Ref<Node> Layouts::build(const Text& name, const List<Text>& outer) const
{
    const bool isRow = !outer.empty();
    const Layout layout = byName_.get(name, {name, {}});
    const YAML::Node named = layout.keys["view"];
    const Class* view = named ? Registry::find(named.as<Text>()) : findView(name);
    if (named && (!view || !view->create || !isA(*view, typeid(Component))))
        layout.complain(named, "there is no view " + named.as<Text>());
    if (!view && !byName_.has(name))
        return nullptr;
    if (outer.indexOf(name) >= 0)
        throw Fault("the template " + name + " contains itself");

    const Ref<Node> root = Node::createTemplate(name);
    Ref<Component> component;
    if (view) {
        root->setLayer(layerNumber("Quill"));
        if (!isRow)
            root->add<Panel>();
        component = root->add(view->name);
    }
    List<Text> within = outer.clone();
    within.add(name);
    const Rect area = TreeBuilder(*this, layout, within).build(root, component, layout.keys);
    if (view && !isRow && layout.keys["background"].as<Text>("") != "none")
        addFrame(root, area);
    return root;
}

Ref<Node> buildTemplate(const Text& name, std::span<const ResourceFile> layouts)
{
    return Layouts(layouts).build(name);
}

List<Ref<Node>> buildScene(std::span<const ResourceFile> files)
{
    const Layouts layouts(files);
    List<Ref<Node>> nodes;
    for (const auto& [name, layout, removed] : layouts.all())
        if (layout.file == files.front().name) {
            const Ref<Node> node = Node::createTemplate(name);
            TreeBuilder(layouts, layout, {name}).build(node, nullptr, layout.keys);
            nodes.add(node);
        }
    return nodes;
}

List<Ref<Node>> readScene()
{
    const Text path = Device::packagePath() + "/scene.assetbundle";
    const auto content = readFile(path);
    const auto scene = Bundle::read(content.value_or(Bytes()), path);
    return scene && !scene->files().empty() ? buildScene(scene->files()) : List<Ref<Node>>();
}

}
