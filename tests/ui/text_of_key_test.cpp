/*
 * Gives labels replacement words and checks which text a panel then shows. A test row names a
 * panel, the path of a label in it and a key of the word table. Once tips() has been given that
 * key, the label must read as the key in angle brackets. If the key has no row in the table, the
 * label must keep the text of its layout.
 */
#include "config/json_db.h"
#include "tables/words_configDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

// The operator may give labels his own words, in panels of all subjects.
struct OperatorsWords : Playing {
    static Text shownIn(const char* panel, const Text& label)
    {
        openPanel(panel);
        frames(20);
        // The inner brackets join the slash to a Text first, as panel and "/" are both plain
        // pointers and can't be added.
        const Text words = read(panel + ("/" + label));
        UIManager::CloseAll();
        frames();
        return words;
    }
};

TEST_F(OperatorsWords, TakeThePlaceOfTheLayouts)
{
    constexpr struct {
        const char *panel, *label, *key;
    } labels[] = {{"titlepanel", "title", "P_P_S_1"},
                  {"godssystemmainpanel", "activeWords", "GodsSystem_Tip_12"},
                  {"godpowerequipupphasepanel", "title", "P&G_P_E_U_P_P&1"},
                  {"alchemypanel", "extraction_btn", "A_P_D_11259"},
                  {"npcmappanel", "title", "S_O_U_11185"},
                  {"uniondepotsettingpanel", "title", "U_D_P_1"},
                  {"supremebosspanel", "btn_Operate_go", "Join_in_tip"},
                  {"treasuremappanel", "sure_btn", "Sure_tip"},
                  {"redpacketexpert", "title", "r_7"},
                  {"pubsweeppanel", "title", "B_J_Y_T_L_10974"},
                  {"otherpanel", "Button2/Name", "O_P_3"},
                  {"mteampanel", "TalkButtonFont", "m_7"},
                  {"marryeditnoticepanel", "title", "M_E_N_P_D_11526"},
                  {"immortalwarawardpreviewpanel", "title", "G_W_L_P_5"},
                  {"interserviceofficialpanel", "dukeWord1", "Duke_tip"}};
    for (const auto& [panel, label, key] : labels) {
        // This has to come before the panel opens, since shownIn() opens, reads and closes it in
        // one go.
        tips({key});
        EXPECT_EQ(shownIn(panel, label), Text("<") + key + ">") << panel;
    }
}

TEST_F(OperatorsWords, LeaveTheLayoutsWhereTheyLack)
{
    JsonDB::words_configDBDict.remove("U_D_P_1");
    EXPECT_EQ(shownIn("uniondepotsettingpanel", "title"), "自动销毁");
}

}
