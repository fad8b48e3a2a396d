/*
 * Shows a piece or a whole suit on one of three stages: a model, a portrait frame or a chat
 * bubble. show and showSuit decide which stage fits, and choose switches the other two off. Single
 * pieces of clothing gather in triedOn from call to call, and the figure is built anew from the
 * hero's model each time. A suit shown on the figure neither uses nor changes triedOn, so the next
 * single piece brings back what was tried on before. undress empties it.
 */
#include "growth/fashion/fashion_preview.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "tables/fashionsystemDB.h"
#include "ui/kit/named_picture.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionPreview::onCreate()
{
    model = UI3DModelMgr::instance()->Pool(modelTrans_spr->node());
    model->SetRotateStatus(true);
}

// What the player has tried on before stays on, so that pieces of several parts are seen together.
void FashionPreview::show(const Ref<fashionsystemDB>& piece)
{
    const int32_t part = FashionSystemPanelLogic::GetItemType(piece->_id);
    if (part == FashionSystemPanelLogic::headIconBgIndex)
        return showFrame(piece->_spriteName);
    if (part == FashionSystemPanelLogic::chatBubbleIndex)
        return showBubble(piece->_spriteName);
    // Such a model stands alone and is not added to triedOn, so it doesn't disturb the clothes on
    // the figure.
    if (FashionSystemPanelLogic::GetPartPanelType(part) == FashionSystemPanelLogic::illusionPage)
        return showModel(piece->_avata);
    // Kept by model type, so a second piece of the same type replaces the first, while pieces of
    // other types stay on.
    triedOn.set(Global::GetModelType(piece->_avata), piece->_avata);
    const Ref<PlayerSculptParam> look = heroModel();
    for (const auto& [family, id, _] : triedOn)
        wearFashion(*look, id);
    showFigure(look);
}

void FashionPreview::showSuit(const List<int32_t>& ids, int32_t halo)
{
    using Fashion = FashionSystemPanelLogic;
    int32_t kind = Fashion::AsPicture;
    Ref<fashionsystemDB> foremost;  // the last piece that is shown in this way
    const List<Ref<fashionsystemDB>> pieces;
    for (const int32_t id : ids)
        if (const Ref<fashionsystemDB> piece = JsonDB::fashionsystemDBDict.get(id)) {
            pieces.add(piece);
            // The kind can only rise, and one piece of a higher kind decides for the whole suit.
            // An equal kind passes too, so of two pieces shown as models the later one becomes
            // foremost. Ids that the table lacks are skipped.
            if (Fashion::GetSuitShowType(id) < kind)
                continue;
            kind = Fashion::GetSuitShowType(id);
            foremost = piece;
        }
    if (kind == Fashion::AsPicture)
        return showPicture(pieces);
    // foremost can't be null here, since kind leaves AsPicture only together with setting it.
    if (kind == Fashion::AsModel)
        return showModel(foremost->_avata);
    const Ref<PlayerSculptParam> look = heroModel();
    for (const Ref<fashionsystemDB>& piece : pieces)
        wearFashion(*look, piece->_avata);
    // The halo belongs to the figure. A suit shown as a picture or a model ignores it.
    look->haloID = halo;
    showFigure(look);
}

// Shows the suit's portrait frame, or its chat bubble if it has no frame.
void FashionPreview::showPicture(const List<Ref<fashionsystemDB>>& pieces)
{
    Ref<fashionsystemDB> shown;
    // Each piece replaces the last until a frame is found, which then stays. Bubble, frame, bubble
    // gives the frame; two bubbles give the second.
    for (const Ref<fashionsystemDB>& piece : pieces)
        if (!shown || FashionSystemPanelLogic::GetItemType(shown->_id) !=
                          FashionSystemPanelLogic::headIconBgIndex)
            shown = piece;
    if (shown)
        show(shown);
    else
        choose(nullptr);
}

void FashionPreview::undress()
{
    // Cleared as well as hidden, or the next call of show would put the old pieces back on.
    triedOn.clear();
    showFigure(heroModel());
}

void FashionPreview::showFigure(const Ref<PlayerSculptParam>& look)
{
    choose(modelTrans_spr->node());
    look->systemUId = UI3DModelMgr::FashionSurfaceSystem;
    look->centerSprite = modelTrans_spr;
    model->LoadClothModel(look);
}

void FashionPreview::showModel(int32_t id)
{
    choose(modelTrans_spr->node());
    model->LoadOtherModel(modelOn(modelTrans_spr, UI3DModelMgr::FashionIllusionSystem, id));
}

void FashionPreview::showFrame(const Text& name)
{
    choose(frame_go);
    showNamedPicture(frame_spr, frame_tex, name);
    portrait_spr->setSpriteName(Global::GetSelfHeadIconName());
}

void FashionPreview::showBubble(const Text& name)
{
    choose(bubble_go);
    showNamedPicture(bubble_spr, bubble_tex, name);
    words_lbl->setText(Global::GetTip(FashionSystemPanelLogic::ChatBgTip));
}

void FashionPreview::choose(const Ref<Node>& shown)
{
    // Null matches no stage and so hides all three.
    for (const Ref<Node>& stage : {modelTrans_spr->node(), frame_go, bubble_go})
        stage->setActive(stage == shown);
}
