/*
 * Gives a test its own folder and points the device's data and package paths at it. The destructor
 * deletes the folder with its content and puts the device's whole setup back, including changes
 * the test made to other fields meanwhile.
 */
#pragma once

#include "engine/base/files.h"
#include "engine/platform/device.h"

#include <filesystem>
#include <fstream>

// A folder for one test. While it exists, the client's settings and packaged files lie in it.
class TemporaryFolder {
public:
    TemporaryFolder()
    {
        std::string pattern = std::filesystem::temp_directory_path() / "client-test-XXXXXX";
        // mkdtemp() creates the folder and writes its unique name over the six X's, so it needs a
        // buffer it may change.
        path = mkdtemp(pattern.data());
        engine::Device::setup().dataPath = engine::Device::setup().packagePath = path;
    }
    ~TemporaryFolder()
    {
        std::filesystem::remove_all(path);
        engine::Device::setup() = before_;
    }

    std::string write(const std::string& name, std::string_view content) const
    {
        engine::replaceFile(path + "/" + name, content);
        return path + "/" + name;
    }
    std::string read(const std::string& name) const
    {
        const auto content = engine::readFile(path + "/" + name);
        // A missing file gives this text, while an empty one gives an empty string, so a test can
        // tell them apart.
        return content ? std::string(content->begin(), content->end()) : "(no file)";
    }

    std::string path;

private:
    // Member initialisers run before the constructor's body, so this copy is taken before the
    // paths change.
    engine::Device::Setup before_ = engine::Device::setup();
};
