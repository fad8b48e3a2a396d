#pragma once

#include "engine/names.h"

class Player3D;

// Lines of text that scripts put over a figure, beside its name plate. A line keeps the colour
// (0xRRGGBB) with which it was first shown.
class Player3DTitleManager : public Object {
public:
    void Init(const Ref<Player3D>& owner);
    void Release();  // closes all lines

    void ShowGuildName(const Text& text, int32_t color);
    void ShowCoupleName(const Text& text, int32_t color);
    void ShowFollowNameName(const Text& text, int32_t color);
    void ShowPetOwnerName(const Text& text);
    void CloseGuildName();
    void CloseCoupleName();
    void CloseFollowName();
    void ClosewPetOwnerName();

    Ref<Node> GetObjGuildName() const;
    Ref<Node> GetObjCoupleName() const;
    // These two return what the record of the figure says.
    Text GetGuildName() const;
    Text GetCoupleName() const;
    bool IsGangsNameActive(const Ref<Player3D>& actor) const;
    bool IsCoupleNameActive(const Ref<Player3D>& actor) const;
    bool IsfollowNameActive(const Ref<Player3D>& actor) const;

    // These do nothing, but scripts can put in something of their own. The name plate does the real
    // work.
    void HeadgearPos();
    void ShowRealm();
    bool IsHpBarActive(const Ref<Player3D>& actor) const;
    Ref<Node> GetHpBarTransform(const Ref<Player3D>& actor) const;
    void AdjustTitle(const Ref<Player3D>& actor, uint32_t id);
    void ShowRealmPos(const Ref<Player3D>& actor);
    void IsHideOtherName();
    void ShowHPBar();
    void ShowTitle();
    void ShowMainPoint();
    void ShowGuildWarCamp();

private:
    void show(Ref<Node>& line, const Text& key, const Ref<Node>& parent, const Text& text,
              int32_t color);
    void close(Ref<Node>& line);

    Ref<Player3D> player;
    Ref<Node> objGuildName, objPetOwnerName, objCoupleName, objFollowName;
};
