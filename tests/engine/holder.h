#pragma once

#include "engine/assets/asset.h"
#include "engine/base/callback.h"
#include "engine/scene/node.h"

namespace engine {

struct Note : Object {
    int number = 0;
};

struct Link {
    Text name;
    Ref<Node> node;
};

// A component with a field of each kind that copies of a template treat in its own way.
class Holder : public Component {
public:
    int number = 0;
    Text text;
    Vec3 place;
    std::optional<Color> color;
    Ref<Node> inner, outer, none;
    Ref<Holder> other;
    List<Ref<Node>> nodes;
    Link link;
    List<Link> links;
    Ref<Asset> asset;

    Ref<Note> note = make<Note>();
    List<Ref<Note>> notes;
    Map<Text, int> counts;
    Callback<> callback;
    Fresh<int> state;

    void setSecret(int secret);
    int secret() const;

private:
    int secret_ = 0;
};

}
