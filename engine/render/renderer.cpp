#include "engine/render/renderer.h"

#include "engine/base/clock.h"
#include "engine/render/world_painter.h"
#include "engine/scene/node.h"

namespace engine {

static constexpr std::string_view instanceEnding = " (Instance)";

Ref<Material> Renderer::sharedMaterial() const
{
    return materials_.empty() ? nullptr : materials_[0];
}

void Renderer::setSharedMaterial(const Ref<Material>& material)
{
    if (materials_.empty())
        materials_.add(material);
    else
        materials_[0] = material;
}

List<Ref<Material>> Renderer::materials()
{
    List<Ref<Material>> own;
    for (const Ref<Material>& material : materials_) {
        if (!material || material->name().ends_with(instanceEnding)) {
            own.add(material);
            continue;
        }
        Ref<Material> copy = material->copy();
        copy->setName(material->name() + Text(instanceEnding));
        own.add(std::move(copy));
    }
    materials_ = own.clone();
    return own;
}

Ref<Material> Renderer::material()
{
    const List<Ref<Material>> own = materials();
    return own.empty() ? nullptr : own[0];
}

void Renderer::onEnable()
{
    WorldPainter::add(*this);
}

void Renderer::onDisable()
{
    WorldPainter::remove(*this);
}

void ParticleSystem::play()
{
    playing_ = true;
    time_ = 0;
}

void ParticleSystem::stop()
{
    playing_ = false;
    time_ = 0;
    particles = {};
}

void ParticleSystem::onEnable()
{
    if (playOnStart)
        play();
}

void ParticleSystem::onFrame()
{
    if (!playing_)
        return;
    time_ += Clock::frameTime() * speed;
    if (time_ < duration)
        return;
    playing_ = loop;
    time_ = loop ? std::fmod(time_, std::max(duration, 1e-3f)) : duration;
}

Surroundings& surroundings()
{
    static Surroundings present;
    return present;
}

}
