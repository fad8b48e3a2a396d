/*
 * Gives a panel its behaviour by a Lua script and checks that it opens, talks with the server and
 * closes, even where the script is broken. ScriptPanel::bring makes files in memory of a layout
 * and a script, builds the panel and registers it under a name, so it has to come before
 * UIManager::Open with that name. Taps, replies and frames() then drive the script.
 */
#include "core/scripts/lua_behaviour.h"
#include "engine/assets/loaded.h"
#include "engine/templates/layouts.h"
#include "messages/GameActivity2.h"
#include "tests/kit/screen.h"

namespace {

// A panel that a script brings: its layout, and what it does.
struct ScriptPanel : Screen {
    // Instance() is shared by the whole program, so without this the Lua manager would outlive the
    // fixture and carry its state into the next test.
    ~ScriptPanel() override { destroyNow(NewLuaManager::Instance()->node()); }

    // The file names are fixed: a layout must have the key giftpanel and name gift.lua as its
    // luaAsset.
    static void bring(const Text& name, const Text& layout, const Text& script)
    {
        const ResourceFile files[] = {{"giftpanel.yaml", Bytes(layout.begin(), layout.end())},
                                      {"gift.lua", Bytes(script.begin(), script.end())}};
        Loaded::add(0, name, Layouts(files).build("giftpanel"));
    }
};

TEST_F(ScriptPanel, ShowsAsksHearsAndCloses)
{
    // In Lua 4 / 2 is a floating-point division, and yet it has to reach nType as 2.
    bring("giftpanel", R"(
giftpanel:
  view: LuaBehaviour
  luaAsset: gift.lua
  chunkName: gift
  size: [400, 300]
  state_lbl: {type: Label, size: [300, 40], at: [0, 60], text: "?"}
  take_btn: {type: Label, size: [150, 52], at: [0, -60], text: 领取, components: {BoxCollider: }}
)",
          R"(
local Bus, Message = client.BrindleEngine.MsgDispatch, client.GameActivity2

local function hear(reply)
    if reply.windowid ~= 61 or reply.talkid ~= 154 then return end
    local answer = reply.msg:ProtoDeserialize('GameActivity2.S_C_ClickButton')
    label.text = 'state ' .. answer.nState
    if answer.nState == 2 then client.UIManager.Close('giftpanel') end
end

function OnCreate()
    label = this:find('state_lbl'):component('Label')
    this:find('take_btn'):listen('click', function()
        local request = Message.C_S_ClickButton()
        request.nType = 4 / 2
        client.Global.SendLuaMsg('GameActivity', 1045, request)
    end)
    Bus.AddListener(219, hear)
end

function OnDestroy()
    Bus.RemoveListener(219, hear)
end
)");
    UIManager::Open("giftpanel");
    frames();
    requests();
    tap("take_btn");
    EXPECT_EQ(sent<GameActivity2::C_S_ClickButton>("GameActivity", 1045)->nType, 2);

    const auto answer = make<GameActivity2::S_C_ClickButton>();
    answer->nState = 1;
    replyToWindow(61, 154, answer);
    EXPECT_EQ(read("state_lbl"), "state 1");
    // Counted while the script still listens; one less after the close shows that OnDestroy has
    // run.
    const int heard = MsgDispatch::instance()->listenerCount();
    answer->nState = 2;
    replyToWindow(61, 154, answer);
    EXPECT_FALSE(UIManager::IsPanelDisplay("giftpanel"));
    EXPECT_EQ(MsgDispatch::instance()->listenerCount(), heard - 1);
    // A late reply must find no listener, as `hear` would write to the label of a closed panel.
    replyToWindow(61, 154, answer);
}

TEST_F(ScriptPanel, ThatFailsStillOpensAndCloses)
{
    // The faults strike at four stages: parsing, running the chunk, OnCreate and OnDestroy.
    const std::pair<const char*, const char*> cases[] = {
        {"x = = 1", "gift:1: unexpected symbol near '='"},
        {"error('at once')", "gift:1: at once"},
        {"function OnCreate() error('as it opens') end", "gift:1: as it opens"},
        {"function OnDestroy() error('as it closes') end", "gift:1: as it closes"},
    };
    for (const auto& [script, problem] : cases) {
        // The script's text is also the panel's name, so each case registers a panel of its own.
        bring(script, "giftpanel: {view: LuaBehaviour, luaAsset: gift.lua, chunkName: gift}",
              script);
        UIManager::Open(script);
        frames();
        EXPECT_TRUE(UIManager::IsPanelDisplay(script)) << script;
        UIManager::Close(script);
        frames();
        EXPECT_FALSE(root->below<LuaBehaviour>(true)) << script;
        EXPECT_THAT(errors(), testing::ElementsAre(problem));
    }
}

TEST_F(ScriptPanel, ClosesByItsCrossUnlessTheScriptListensToIt)
{
    // The first script fails before it listens, so the cross keeps its own effect.
    const std::pair<const char*, bool> cases[] = {
        {"function OnCreate() error('too early') end", true},
        {"function OnCreate() this:find('close_btn'):listen('click', function() end) end", false},
        {"function OnStart() this:find('close_btn'):listen('click', function() end) end", false},
    };
    for (const auto& [script, closes] : cases) {
        bring(script, R"(
giftpanel:
  view: LuaBehaviour
  luaAsset: gift.lua
  close_btn: {type: Label, size: [60, 60], text: X, components: {BoxCollider: }}
)",
              script);
        UIManager::Open(script);
        frames();
        tap("close_btn");
        EXPECT_EQ(UIManager::IsPanelDisplay(script), !closes) << script;
        UIManager::Close(script);
        frames();
    }
    // The one error is that of the first case; closing its panel a second time must add none.
    EXPECT_EQ(errors().size(), 1);
}

}
