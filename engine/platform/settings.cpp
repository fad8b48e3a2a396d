#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"

#include <fcntl.h>
#include <nlohmann/json.hpp>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

namespace {

using Json = nlohmann::ordered_json;

// Returns a text, a float or an int, which are the kinds that toJson() writes.
Value fromJson(const Json& json)
{
    if (json.is_string())
        return json.get<Text>();
    if (json.is_number_float())
        return json.get<float>();
    return json.get<int>();
}

Json toJson(const Value& value)
{
    if (value.is<Text>())
        return value.exact<Text>();
    if (value.is<float>())
        return value.exact<float>();
    return value.exact<int>();
}

// Locks the folder of the settings, because another window of the player's may use the same one.
class FolderLock {
public:
    explicit FolderLock(const Text& folder) : folder_(open(folder.c_str(), O_RDONLY | O_CLOEXEC))
    {
        if (folder_ >= 0)
            flock(folder_, LOCK_EX);
    }
    FolderLock(const FolderLock&) = delete;
    ~FolderLock()
    {
        if (folder_ >= 0)
            close(folder_);
    }

private:
    int folder_;
};

class SettingsFile {
public:
    explicit SettingsFile(Text folder)
        : folder(std::move(folder)), path_(this->folder + "/settings.json")
    {
        const FolderLock lock(this->folder);
        if (!read() && !values.empty())
            save();
    }

    // Sets the key's value, or removes it if the value is None. The other values are first read
    // anew, because another window may have changed them.
    void change(const Text& key, const Value& value)
    {
        std::error_code ignored;
        std::filesystem::create_directories(folder, ignored);
        const FolderLock lock(folder);
        read();
        if (value)
            values.set(key, value);
        else
            values.remove(key);
        save();
    }

    Text folder;
    Map<Text, Value> values;

private:
    // Reads the file. A damaged one is renamed, and its readable values are added to those known
    // already. Returns false if it was damaged.
    bool read()
    {
        const auto content = readFile(path_);
        if (!content)
            return true;
        Map<Text, Value> found;
        if (takeAll(Json::parse(*content, nullptr, false), found)) {
            values = found;
            return true;
        }
        for (const auto& entry : found)
            values.set(entry.key, entry.value);
        Log::error(path_ + " is damaged");
        std::error_code ignored;
        std::filesystem::rename(path_, path_ + ".damaged", ignored);
        return false;
    }

    // Takes all readable values. Returns false if there was anything else.
    static bool takeAll(const Json& json, Map<Text, Value>& found)
    {
        if (!json.is_object())
            return false;
        for (const auto& [key, value] : json.items())
            if (value.is_string() || value.is_number() || value.is_boolean())
                found.set(key, fromJson(value));
        return found.size() == int(json.size());
    }

    void save() const
    {
        Json content = Json::object();
        for (const auto& entry : values)
            content[entry.key] = toJson(entry.value);
        if (!replaceFile(path_, content.dump(2, ' ', false, Json::error_handler_t::replace)))
            Log::error("can't write " + path_);
    }

    Text path_;
};

SettingsFile& file()
{
    static std::optional<SettingsFile> file;
    if (!file || file->folder != Device::setup().dataPath)
        file.emplace(Device::setup().dataPath);
    return *file;
}

template<class T>
T read(const Text& key, T otherwise)
{
    const Value* value = file().values.find(key);
    return value && value->is<T>() ? value->exact<T>() : otherwise;
}

}

bool Settings::has(const Text& key)
{
    return file().values.has(key);
}

Text Settings::getText(const Text& key, Text otherwise)
{
    return read(key, std::move(otherwise));
}

int Settings::getInt(const Text& key, int otherwise)
{
    return read(key, otherwise);
}

float Settings::getFloat(const Text& key, float otherwise)
{
    return read(key, otherwise);
}

void Settings::set(const Text& key, const Value& value)
{
    Value stored = value;
    if (value.is<double>())
        stored = value.to<float>();
    else if (!value.is<Text>() && !value.is<float>())
        stored = value.to<int>();
    if (file().values.get(key) != stored)
        file().change(key, stored);
}

void Settings::remove(const Text& key)
{
    if (file().values.has(key))
        file().change(key, {});
}

}
