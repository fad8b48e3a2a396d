#pragma once

#include "engine/assets/resource.h"

#include <nlohmann/json.hpp>

namespace engine {

// A small glTF file, to be used or damaged. The skin "sleeve" is a white square that faces +z and
// reaches from x 0 to 100 and from y -10 to 10. Its far end follows "hand", which lies at x 100
// below "shoulder". In one second, "raise" turns the shoulder by a quarter around z, and "reach"
// moves the hand to x 200.
class TestModel {
public:
    TestModel();

    // Adds an accessor, and returns its index.
    int add(const std::vector<float>& numbers, const Text& type);
    std::vector<ResourceFile> files() const;  // "arm.gltf" and "arm.bin"

    nlohmann::json json;
    Bytes buffer;
};

ResourceFile textFile(const Text& name, const Text& content);

}
