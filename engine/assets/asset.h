#pragma once

#include "engine/base/containers.h"
#include "engine/base/object.h"

namespace engine {

// The base of the game's resources, such as pictures and sounds. Copies of a template share them.
class Asset : public Object {
public:
    const Text& name() const { return name_; }
    void setName(Text name) { name_ = std::move(name); }
    bool linkedByCopies() const final { return true; }

private:
    friend void unloadAsset(const Ref<Asset>& asset);

    Text name_;
};

// Unloads the asset. All references to it are none from then on.
void unloadAsset(const Ref<Asset>& asset);

}
