#include "economy/purchase/buy_sell_data.h"
#include "engine/script/lua.h"
#include "engine/widgets/label.h"
#include "messages/qrhl.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

namespace {

// Scripts of the operator's that were written when other classes did the work.
struct FormerNames : Playing {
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
    ~FormerNames() override
    {
        run("for _, one in ipairs(replaced) do unpatch(one[1], one[2]) end");
    }
    void run(const Text& code) const { lua->run(code, "test", names); }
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
        Note(Logic.QiRiHaoLiLogic, 'Init')
        Note(Logic.RunePanelLogic, 'Requestor')
        Note(Logic.RuneItemLogic, 'LogicOnItemClick')
    )");
    for (const char* panel : {"titlepanel", "innateskillpanel", "xianyuanpanel", "welfaredaygifts"})
        open<Component>(panel);
    replyToWindow(50, 1, make<qrhl::SevenStateInfo>());
    for (const int32_t function : {1137, 1175, 1176, 1027}) {
        SystemOpenUtil::OpenPanel(function);
        frames(20);
    }
    tap("runeitem/攻击符文");
    for (const char* method : {"UpdateTitlePanelData", "UpdateInnateSkillsInfo", "UpdateTotalData",
                               "UpdateAwakePanelData", "UpdateLingChongPanelData",
                               "UpdateRealmPanelData", "Init", "Requestor", "LogicOnItemClick"})
        EXPECT_TRUE(heard(method)) << method;
}

TEST_F(FormerNames, AScriptSellsInTheBuyDialogsPlace)
{
    run(R"(
        replace(client.LogicLibrary.BuySellLogic, 'Buy_Click', function(logic)
            logic.BuySell.mPrice:setText('sold by a script')
        end)
    )");
    const auto dialog = open<BuySellData>("buysellpanel", "1170_1");
    requests();
    tap("BuyButton");
    EXPECT_EQ(read(dialog->mPrice->node()), "sold by a script");
    EXPECT_TRUE(sent().empty());
}

}
