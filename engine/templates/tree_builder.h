#pragma once

#include "engine/base/math.h"
#include "engine/scene/node.h"
#include "engine/templates/layouts.h"

#include <set>

namespace engine {

struct Class;

// A field of a view that its template fills: Ref<Label>, Ref<Node> or a list of such.
struct WidgetField {
    Text name;
    const Class* target;
    bool isList;
};
std::vector<WidgetField> widgetFields(const Class& view);  // those of its bases first

// Builds the nodes below one view, or a node of a scene, as the keys of a layout say.
class TreeBuilder {
public:
    // `outer` names the templates and views around this one that are being built.
    TreeBuilder(const Layouts& layouts, const Layout& layout, List<Text> outer)
        : layouts_(layouts), layout_(layout), outer_(std::move(outer))
    {
    }
    // Returns the area that the widgets cover. An event for which the view has no method goes to
    // the next of the views in `around`.
    Rect build(const Ref<Node>& root, const Ref<Component>& view, const Outline& keys,
               const List<Ref<Component>>& around = {});

private:
    // A field that names nodes. They may stand further below in the layout, so the field is set at
    // the end.
    struct Link {
        Ref<Object> object;
        Text member;
        Outline value;
    };

    // These do what the keys of a node say.
    void describe(const Ref<Node>& node, const Outline& keys);
    void apply(const Ref<Node>& node, const Text& key, const Outline& value);
    bool place(const Ref<Node>& node, const Text& key, const Outline& value);
    bool show(const Ref<Node>& node, const Text& key, const Outline& value);
    void addEffect(const List<Ref<Component>>& parts, const Outline& keys);
    Ref<Node> modelNode(const Ref<Node>& parent, const Text& name) const;
    void addComponents(const Ref<Node>& node, const Outline& components);
    void bindEvent(const Ref<Node>& node, const Text& event, const Text& method);
    void setMember(const Ref<Node>& node, const Text& key, const Outline& value);
    void setMember(const Ref<Component>& component, const Text& key, const Outline& value);
    void resolve(const Link& link);

    // These make children, and fill the view's fields that refer to them.
    void addChild(Ref<Node> parent, const Text& path, const Outline& keys);
    Ref<Node> createWidget(const Text& name, const Ref<Node>& parent, const Class* widget,
                           const Outline& keys);
    const Class* widgetClass(const WidgetField* field, const Outline& keys) const;
    Ref<Node> buildRow(const Outline& name) const;
    const WidgetField* fieldNamed(const Text& name) const;
    void fill(const WidgetField& field, const List<Ref<Node>>& nodes);
    void fillFromTree(const WidgetField& field);

    Rect stackFree(const Ref<Node>& parent, const Outline& keys);

    const Layouts& layouts_;
    const Layout& layout_;
    const List<Text> outer_;
    Ref<Node> root_;
    Ref<Component> view_;
    List<Ref<Component>> listeners_;  // the view, and the views around it
    std::vector<WidgetField> fields_;
    std::set<Text> filled_;  // fields that are set, or that the running panel sets
    std::vector<Link> links_;
    std::set<const Node*> placed_;
    List<Ref<Node>> modelNodes_;
    bool lacksModel_ = false;  // the model can't be loaded, so the keys behind it are left out
};

}
