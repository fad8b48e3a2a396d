#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace engine {
class TextureWidget;
}
class UI3DModel;
struct PlayerSculptParam;

// A place where a king is worshipped: he, what he has to say, and a free and a paid worship.
class KingPage : public CustomBehavior {
public:
    virtual void OnWorshipLeft() = 0;   // free
    virtual void OnWorshipRight() = 0;  // paid
    virtual void OnHelp() = 0;
    void OnEdit();  // for the king himself

    Ref<Sprite> modelTrans_spr;
    Ref<Node> objKongQue, kingOnly;  // an empty seat, and what there is with a king
    Ref<TextureWidget> textureTitle;
    Ref<Label> titleWords;  // on it
    Ref<Label> labelName, Label_XianMeng, labelEffectLeft, labelEffectRight, labelRightButtonText;
    Ref<Label> labelTip, labelAnnouncement;
    Ref<Node> freeWorshipBtn, moneyWorshipBtn;

protected:
    struct King {
        bool isThere = false;
        int64_t role = 0;
        Text name, guild, notice;
        Text freeEffect, paidEffect;
        int32_t title = 0;
        int32_t freeLeft = 0, paidLeft = 0;
    };

    void onCreate() override;
    void show(const King& king);
    void showName(const Text& name, const Text& guild);
    void showFigure(const Ref<PlayerSculptParam>& look);
    virtual void showNotice(const Text& notice);
    virtual void editNotice(const Text& notice) = 0;
    virtual const char* refusalKey() const = 0;  // for who isn't the king
    bool isKing() const;

    King king;
    DeedSlot worshipping;

private:
    Ref<UI3DModel> ui3DModel;
};
