/*
 * Gives a test a client node with its main character, empty static tables, and a recorder in the
 * place of LuaMsg. Emptying a table or replacing a method pushes a step onto undoing, and the
 * destructor runs these steps to bring the old ones back. A listener collects the errors in the
 * log, and those that takeErrors hasn't handed over by the end fail the test.
 */
#pragma once

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/text/format_text.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "engine/script/method_patch.h"
#include "tables/itemdefDB.h"
#include "tests/ui/screen.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {  // the registry passes over it: a test can't be made by name

// The screen with a character of level 50 and no server. Each file derives a class of its own.
struct InGame : Screen {
    // Stands in the place of a method, and writes down what it is called with: "slave 115 ".
    struct Calls : Callable {
        std::vector<Text> made;

        Value call(std::span<const Value> arguments) override
        {
            // A call without arguments still leaves a line, so the size of made is the number of
            // calls.
            made.emplace_back();
            for (const Value& argument : arguments)
                if (argument.kind() != Kind::Reference)
                    made.back() += (made.back().empty() ? "" : " ") + textOf(argument);
            return {};
        }
    };
    using Lines = std::vector<Text>;

    // Has to stand before toServer, whose initializer already pushes a step here.
    std::vector<std::function<void()>> undoing;
    const Ref<InterClient> client = Node::create("BQ_Recieve", root)->add<InterClient>();
    const Ref<InterMsg::InterCharacter> player = client->mMainCharacter;
    const Ref<Calls> toServer = replace("InterClient", "LuaMsg");

    InGame()
    {
        Global::mInterClient = client;
        player->mLevel = 50;
        emptyForNow(InterClient::mItemDesp2, RedPointTipsData::mainDic, RedPointTipsData::subDic,
                    JsonDB::client_redPoint_configDBDict, JsonDB::system_openDBDict);
        // Lines still waiting go out before the listener is added, so they don't count against
        // this test.
        Log::deliver();
        Log::received().add({root, [this](const Text& line, const Text&, LogType type) {
                                 if (type == LogType::Error || type == LogType::Exception)
                                     errors.push_back(line);
                             }});
    }
    ~InGame() override
    {
        EXPECT_THAT(takeErrors(), testing::IsEmpty());
        Global::mInterClient = nullptr;
        for (const auto& undo : undoing)
            undo();
    }

    // Each table is swapped, not cleared, and its old contents stay in its own undo step.
    template<class... Tables>
    void emptyForNow(Tables&... tables)
    {
        (undoing.push_back([&tables, kept = std::exchange(tables, {})] { tables = kept; }), ...);
    }
    template<class Row>
    static Row& add(const Map<int32_t, Ref<Row>>& table, int32_t key)
    {
        return *(table[key] = make<Row>());
    }
    static itemdefDB& define(int32_t typeId)
    {
        const auto row = make<itemdefDB>();
        InterClient::mItemDesp2.set(typeId, make<InterMsg::InterItemDef>(typeId, row));
        return *row;
    }

    Ref<Calls> replace(const char* className, const char* methodName)
    {
        // The class has to be registered and have the method; of several with that name the first
        // is replaced.
        const Member<Method> method = Registry::methods(*Registry::find(className), methodName)[0];
        const auto calls = make<Calls>();
        reflect::MethodPatch::install(*method.owner, *method.entry, calls);
        undoing.push_back([method] { reflect::MethodPatch::remove(*method.entry); });
        return calls;
    }
    // The parameters of an event from now on.
    ValueList hear(EventId event) const
    {
        // Copies of the list share their contents, so what the listener adds to its copy shows up
        // in the returned one.
        const ValueList heard;
        MsgDispatch::AddListener(
            event, Callback<Value>(root, [heard](const Value& param) { heard.add(param); }));
        return heard;
    }
    static Lines texts(const ValueList& values)
    {
        Lines lines;
        for (const Value& value : values)
            lines.push_back(textOf(value));
        return lines;
    }
    // A test that leaves an error in the log fails.
    Lines takeErrors()
    {
        // Delivers first, so that an error logged just before counts too. A test that expects
        // errors takes them here and leaves none for the destructor.
        Log::deliver();
        return std::exchange(errors, {});
    }

private:
    Lines errors;
};

}
