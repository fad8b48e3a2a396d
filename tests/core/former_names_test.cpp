/*
 * Runs Lua scripts that use former names and checks that they reach the classes which do the work
 * now. Scripts patch through replace, which lists the patches so that the destructor can undo
 * them, or through Note, which leaves a mark in heard and goes on to the original. The tests then
 * play replies, open panels or tap buttons, and read the marks and the client's state. Lua and C++
 * meet in the names table, which holds the scripts' globals.
 */
#include "economy/purchase/buy_sell_data.h"
#include "engine/script/lua.h"
#include "engine/widgets/label.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/titles/title_panel.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/TitleSystem.h"
#include "messages/WeddingParty.h"
#include "messages/genius.h"
#include "messages/qrhl.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/help/pub_help.h"
#include "ui/panels/ui_manager.h"

namespace {

// Scripts of the operator's that were written when other classes did the work. The client leads
// their names to the classes of today.
struct FormerNames : Playing {
    // The helpers become globals in names, where the script of each test finds them. lua and names
    // are declared further down but are already made, since members are initialized before this
    // body runs. In Note, original is declared ahead of its assignment, because the function
    // inside would otherwise look for a global. With a message name the mark is true only if the
    // first argument can be read as that message.
    FormerNames()
    {
        run(R"(
            heard, replaced = {}, {}
            function replace(class, method, act)
                replaced[#replaced + 1] = {class, method}
                return patch(class, method, act)
            end
            function Note(class, method, message)  -- and go on as before
                local original
                original = replace(class, method, function(self, ...)
                    heard[method] = not message or (...):ProtoDeserialize(message) ~= nil
                    return original(self, ...)
                end)
            end
        )");
    }
    // Runs while lua and names still exist, as members are destroyed after this body. The list
    // holds the class itself and the method's name, which is what unpatch takes.
    ~FormerNames() override
    {
        run("for _, one in ipairs(replaced) do unpatch(one[1], one[2]) end");
    }
    void run(const Text& code) const { lua->run(code, "test", names); }
    // The marks go by the method's name alone, so methods of the same name in two classes would
    // share one. The name is pasted between single quotes and must not contain any.
    Value heard(const Text& method) const
    {
        run("result = heard['" + method + "']");
        return names->get("result");
    }

    const Ref<reflect::LuaEnvironment> lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    const Ref<reflect::LuaTable> names = lua->newTable();
};

TEST_F(FormerNames, ReplaceWhatDoesTheWorkToday)
{
    run(R"(
        local Logic = client.LogicLibrary
        Note(Logic.TitleLogic, 'UpdateTitlePanelData', 'TitleSystem.titlestate')
        Note(Logic.InnateSkillPanelLogic, 'UpdateInnateSkillsInfo', 'genius.S_C_Get_Genius_List')
        Note(Logic.XianyuanPanelLogic, 'UpdateTotalData', 'Immortal.Msg_S2C_Immortal_SendImmortalInfo')
        Note(Logic.AwakePanelLogic, 'UpdateAwakePanelData', 'AwakeSysSpace.AwakeData')
        Note(Logic.LCsystemLogic, 'UpdateLingChongPanelData', 'spiritPet.S_C_ActiveSpiritPetList')
        Note(Logic.RealmPanelLogic, 'UpdateRealmPanelData', 'Realm.Msg_S2C_All_RealmInfo')
        Note(Logic.WeddingPanelLogic, 'UpdateProgressData', 'WeddingParty.S_C_TopInfo')
        Note(Logic.WeddingPanelLogic, 'UpdateFollowStateData')
        Note(Logic.QiRiHaoLiLogic, 'Init')
        Note(Logic.RunePanelLogic, 'Requestor')
        Note(Logic.RuneItemLogic, 'LogicOnItemClick')
        Note(Logic.BuySellLogic, 'Buy_Click')
    )");
    // The type of these panels doesn't matter here, so the base class Component is enough to open
    // them.
    for (const char* panel : {"titlepanel", "innateskillpanel", "xianyuanpanel", "welfaredaygifts"})
        open<Component>(panel);
    replyToWindow(50, 1, make<qrhl::SevenStateInfo>());
    replyToWindow(103, 2, make<WeddingParty::S_C_TopInfo>());
    replyToWindow(103, 5);  // a reply without bytes
    // Each panel gets its frames before the next is opened, so that its methods have time to be
    // called.
    for (const int32_t function : {1137, 1175, 1176, 1027}) {
        SystemOpenUtil::OpenPanel(function);
        frames(20);
    }
    tap("runeitem/攻击符文");
    open<BuySellData>("buysellpanel", "1170_1");
    tap("BuyButton");
    for (const char* method :
         {"UpdateTitlePanelData", "UpdateInnateSkillsInfo", "UpdateTotalData",
          "UpdateAwakePanelData", "UpdateLingChongPanelData", "UpdateRealmPanelData",
          "UpdateProgressData", "UpdateFollowStateData", "Init", "Requestor", "LogicOnItemClick",
          "Buy_Click"})
        EXPECT_TRUE(heard(method)) << method;
}

TEST_F(FormerNames, LeadFromALogicObjectToItsView)
{
    const auto help = findNode("UI")->below<PubHelpData>(true);
    const auto dialog = open<BuySellData>("buysellpanel", "1170_1");
    names->set("logic", help->GetTypeObj());
    names->set("both", dialog);
    // A script may use any of these names for the view of a logic object, and each must lead to
    // the same component.
    for (const char* view :
         {"EQItem", "EquipUpGrade", "data", "DataClass", "m_data", "TCQLoadData"}) {
        run(Text("result = logic.") + view);
        EXPECT_EQ(names->get("result").to<Ref<Component>>(), help) << view;
    }
    // The dialog is logic object and view in one, so its mData leads back to itself.
    run("result = both.mData");
    EXPECT_EQ(names->get("result").to<Ref<Component>>(), dialog);
}

TEST_F(FormerNames, OfALogicObjectGiveItsOpenPage)
{
    // Asks for a logic object by its former name. The answer is the open page, or null when there
    // is none.
    const auto page = [this] {
        run("result = client.ModelManager.Get('LogicLibrary.TitleLogic')");
        return names->get("result").to<Ref<Component>>();
    };
    EXPECT_FALSE(page());
    const auto panel = open<Component>("titlepanel");
    EXPECT_EQ(page(), panel->node()->component<TitleData>());
    UIManager::CloseAll();
    // The page is gone once the frames after CloseAll have passed, so the question waits for them.
    frames();
    EXPECT_FALSE(page());
}

// A logic object may call the method while it is being made.
TEST_F(FormerNames, AStaticMethodGetsTheObjectThatIsJustBeingMade)
{
    run(R"(
        replace(client.LogicLibrary.FashionSystemPanelLogic, 'GetPartPanelType',
                function(self, part) heard.object = self end)
    )");
    // Drops the logic objects, so that fashionLogic() has to make a new one. The patch must
    // already be in place, because the method is called during that making.
    ModelManager::Dispose();
    const auto logic = fashionLogic();
    EXPECT_EQ(heard("object").to<Ref<Object>>(), logic);
}

TEST_F(FormerNames, AScriptHandsAReplyToOneView)
{
    const auto icons = findNode("UI")->below<MainPanelIconNotify>(true);
    names->set("icons", icons);
    EXPECT_FALSE(shown("mFlowerNotify"));
    // A plain Lua table serves as the reply and goes to this view directly, without the server.
    run("icons:CommonLuaMsg({windowid = 99, talkid = 4})");
    EXPECT_TRUE(shown("mFlowerNotify"));
}

// Scripts catch a panel's replies in CommonLuaMsg. The panel doesn't get what they don't pass on.
TEST_F(FormerNames, CommonLuaMsgGetsEveryReplyInTheNamedClassAlone)
{
    open<Component>("titlepanel");
    open<Component>("innateskillpanel");
    // Keeps the server's own answers to the opened panels away, so the marks come from the replies
    // played below.
    silenceServer();
    // The patch passes on replies with talkid 1 and keeps the others. So 22/1 reaches the title
    // panel, 22/0 ends in the script, and 94/0 is heard here and still reaches the other panel.
    // For window 9999 the script reads the message itself.
    run(R"(
        local original
        original = replace(client.LogicLibrary.TitleLogic, 'CommonLuaMsg', function(panel, reply)
            heard[reply.windowid .. '/' .. reply.talkid] = true
            if reply.talkid == 1 then original(panel, reply) end
            if reply.windowid == 9999 then
                heard.id = reply.msg:ProtoDeserialize('TitleSystem.titleInfo').id
            end
        end)
        Note(client.TitleData, 'Receive_TitlePanelData')
        Note(client.TitleData, 'Receive_UpTitleData')
        Note(client.InnateSkillPanelData, 'UpdateInnateSkillsInfo')
    )");
    const auto title = make<TitleSystem::titleInfo>();
    title->id = 37;
    replyToWindow(22, 0, make<TitleSystem::titlestate>());
    replyToWindow(22, 1, title);
    replyToWindow(94, 0, make<genius::S_C_Get_Genius_List>());
    replyToWindow(9999, 5, title);
    EXPECT_FALSE(heard("Receive_TitlePanelData"));
    EXPECT_TRUE(heard("Receive_UpTitleData"));
    EXPECT_TRUE(heard("UpdateInnateSkillsInfo")) << "another class hears as before";
    for (const char* reply : {"22/0", "22/1", "94/0", "9999/5"})
        EXPECT_TRUE(heard(reply)) << reply;
    EXPECT_EQ(heard("id").to<int32_t>(), 37) << "in a reply that only the script knows";
}

TEST_F(FormerNames, AScriptSellsInTheBuyDialogsPlace)
{
    run(R"(
        replace(client.LogicLibrary.BuySellLogic, 'Buy_Click', function(logic)
            logic.BuySell.mPrice:setText('sold by a script')
        end)
    )");
    const auto dialog = open<BuySellData>("buysellpanel", "1170_1");
    // Clears away what was sent while the dialog opened, so that sent() below speaks of the tap
    // alone.
    requests();
    tap("BuyButton");
    EXPECT_EQ(read(dialog->mPrice->node()), "sold by a script");
    // The script doesn't call the original Buy_Click, so no purchase may go out.
    EXPECT_TRUE(sent().empty());
}

}
