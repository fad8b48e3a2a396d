#pragma once

#include "actors/head_ui/head_follower.h"
#include "actors/overlay/hp_bar_color.h"
#include "core/time/slots.h"

namespace engine {
class Label;
class MeshRenderer;
class Slider;
class Sprite;
class Table;
class Texture;
class TextureWidget;
}
namespace InterMsg {
struct InterGhost;
}
class Player3D;

// The name plate over an object of the map. Methods that get a record do nothing if it belongs to
// another object. Colours are 0xRRGGBB, and most are those of a text's outline.
class SceneHeadNameItemData : public HeadFollower {
public:
    using Record = Ref<InterMsg::InterGhost>;

    // This title is shown at any distance, and on every map.
    static constexpr int32_t statusTitle = 11401;
    static constexpr int32_t friendlyColor = 0x078707, hostileColor = 0xFF0000;

    // plate.cpp: the object of a plate, its place, and the order of its rows.
    void SetObjectData(uint32_t userTempID, const Ref<Node>& target, int32_t objectType);
    void SetInfoShow(bool show);
    void OnClose();
    void Reset();
    void AddListener();
    void RemoveListener();
    void Update(const HeadView* view);
    Rect box() const;  // the area of the rows, as if not lifted; empty while out of view
    // Moves the rows up by so much, little by little, so that plates don't cover each other.
    void lift(float units);
    void RecalculateHeadInfoRect();
    void SetModelHeight(const Record& record);

    // plate_names.cpp
    void SetName(const Record& record, const Ref<Player3D>& model);
    void UpdateName(const Record& record, const Text& text, int32_t color,
                    const Ref<Player3D>& model);
    void UpdateGuildName(const Record& record, const Text& text, int32_t color);
    void UpdateCoupleName(const Record& record, const Text& text, int32_t color);
    void UpdateFollowName(const Record& record, const Text& text, int32_t color);
    void UpdatePetOwnerName(const Record& record, const Text& text);
    void UpdateRealm(const Record& record, const Ref<Player3D>& model);
    void SetVIP(int32_t level);
    void SetTeamQiIsShow(const Record& record);  // marks the leader of the hero's team
    void UpdateCrossServerFlag(const Record& record);
    void ShowCrossServerFlag(const Record& record);
    static bool CheckForceNameColorWhite();
    static int32_t GetJueXingNameColor(int32_t level);

    // plate_health.cpp
    void UpdateHP(const Record& record, int64_t cur_hp, int64_t max_hp);
    void UpdateHPColor(const Record& record, HPBarColor hpBarColor);
    void UpdateBossReliveTime(const Record& record);
    void OnClickReliveBtn();

    // plate_marks.cpp
    void UpdateTitle(const Record& record, const Ref<Player3D>& model);
    void LoadCompleted(const Ref<Texture>& texture);  // shows the picture on the quad
    // Shows the title's picture on the widget, together with its name.
    void LoadTexCompleted(const Ref<Texture>& texture);
    void UpdateNpcTaskStateIcon(const Record& record);
    void UpdateDynamicOwner(const Record& record);
    void UpdateGuildWarCampTitle(const Record& record);

    Ref<Node> root_go;
    Ref<Label> followName_lbl;
    Ref<Slider> hpProgress_sd;
    Ref<Sprite> hpColor_spr;
    Text redSliderSpriteName, greenSliderSpriteName;
    Ref<Table> name_tb;
    Ref<Label> team_lbl, camp_lbl, realm_lbl, name_lbl, vipLv_lbl;
    Ref<Node> vip_go;
    Ref<Node> otherName_go, reliveBtn_go;
    Ref<Label> guildName_lbl, bossDieTime_lbl, petOwnerName_lbl;
    Ref<Node> coupleName_npcTaskStatus_go, npcTaskEffect_go;
    Ref<Label> coupleName_lbl;
    Ref<Sprite> npcTaskStatus_spr;
    Ref<Node> title_go;
    Ref<MeshRenderer> title_render;
    Ref<TextureWidget> title_tex;
    Ref<Label> titleName_lbl;
    Ref<Node> topWidget_go;
    Ref<Sprite> bossOwner_spr, guildWarFaction_spr;

    int32_t registryKey = 0;  // SceneUIManager keeps the plate under this key
    int32_t currentObjectType = 0;
    Ref<Player3D> player;  // none for an item on the ground
    Record ig;

protected:
    void onCreate() override;

private:
    bool isOwn(const Record& record) const;
    bool bindItem();
    bool bindFigure();
    void readRanges();
    bool isNearHero(int32_t cellsX, int32_t cellsY) const;
    bool checkTitleRange();  // these two return whether anything has changed
    bool checkNameRange();
    void showRows(bool show);

    int32_t nameNpc(const Record& record, const Ref<Player3D>& model);
    int32_t namePlayer(const Record& record, const Ref<Player3D>& model);
    int32_t nameMonster(const Record& record, const Ref<Player3D>& model);
    int32_t namePet(const Record& record, const Ref<Player3D>& model);
    int32_t nameByType(const Record& record, const Ref<Player3D>& model);
    void showRide(const Record& record, const Player3D& model);
    void showLine(const Record& record, Label& line, const Text& text);

    void showHpBar(bool show);
    void BossReliveCountdown(const Text& name, int32_t countDown);

    void hideTitle();
    void showTitle(const Ref<Texture>& texture, bool asWidget);

    static constexpr float rangeCheckSeconds = 0.5f;

    // Titles and names are shown up to so many cells from the hero.
    int32_t titleX = INT32_MAX, titleY = INT32_MAX;
    int32_t nameX = INT32_MAX, nameY = INT32_MAX;
    float checkTitleShowCountTime = rangeCheckSeconds;
    float lift_ = 0, height_ = 0;
    int32_t showVipLv = 0;
    Text playerName, realmName;
    int32_t bossReliveId = 0;  // the kind of the dead boss
    bool isShowTopInfo = false;
    bool isFlying = false;  // SetInfoShow has hidden the plate, and a new name must not show it
    bool isLoadingTitle = false, isShowTitle = false, isShowHp = false;
    RoutineSlot delayToHideHpBarTasklet{this};
    CountdownSlot bossReliveTasklet{this};
};
