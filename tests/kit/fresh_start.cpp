#include "tests/kit/fresh_start.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/platform/input.h"
#include "engine/reflection/registry.h"
#include "engine/scene/lifecycle.h"
#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

using Restorer = std::function<void()>;

// Returns a function that gives a field its first value again. Lists, maps and records are changed
// in place, so they come back as new ones.
Restorer restorerOf(const Type& type, void* field)
{
    if ((type.list || type.map) && !type.get(field))
        return [&type, field] { type.set(field, {}); };

    std::vector<std::pair<Value, Value>> entries;
    if (type.list)
        for (int i = 0; i < type.list->size(field); ++i)
            entries.emplace_back(i, type.list->get(field, i));
    if (type.map)
        for (const Value& key : type.map->keys(field))
            entries.emplace_back(key, type.map->get(field, key));
    if (type.list || type.map)
        return [&type, field, entries] {
            type.clear(field);
            for (const auto& [key, value] : entries)
                type.list ? type.list->add(field, value) : type.map->set(field, key, value);
        };

    const Value first = type.get(field);
    const bool isRecord = first.kind() == Kind::Reference && !first.is<Ref<AnyBoxed>>();
    if (const auto create = isRecord ? Registry::classOf(*first.to<Ref<Object>>()).create : nullptr)
        return [&type, field, create] { type.set(field, create()); };
    return [&type, field, first] { type.set(field, first); };
}

void emptyTables()
{
#define EMPTY(Key, Row) JsonDB::Row##Dict = Map<Key, Ref<Row>>();
    ALL_TABLES(EMPTY)
#undef EMPTY
}

// Returns whether a field is restored after each test. The tables are emptied instead, because they
// can't be changed by name.
bool isState(const Field& field)
{
    const Type& type = field.type();
    return field.isStatic && !field.isConstant && type.set && (type.clear || !type.map);
}

class FreshStart : public testing::EmptyTestEventListener {
public:
    FreshStart()
    {
        for (const Class* type : Registry::classes())
            if (!std::string_view(type->name).starts_with("engine."))
                for (const Field& field : type->fields)
                    if (isState(field))
                        restorers_.push_back(restorerOf(field.type(), field.shared));
    }

private:
    void OnTestStart(const testing::TestInfo&) override
    {
        const Text package = Device::packagePath();
        device_.emplace();
        Device::setup().packagePath = package;
    }

    void OnTestEnd(const testing::TestInfo&) override
    {
        App::useScene({});
        endScene();
        for (const Restorer& restore : restorers_)
            restore();
        emptyTables();
        endScene();
        Input::reset();
        Clock::setTimeScale(1);
        Log::deliver();
        device_.reset();
    }

    // An object that ends may make a service again, to which it sends its last event. So the scene
    // may have to end several times.
    static void endScene()
    {
        for (int round = 0; round < 3 && !Lifecycle::roots().empty(); ++round) {
            Lifecycle::destroyScene(true);
            Lifecycle::forgetDead();
        }
    }

    std::vector<Restorer> restorers_;
    std::optional<TemporaryFolder> device_;
};

}

void startEveryTestAfresh()
{
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
}
