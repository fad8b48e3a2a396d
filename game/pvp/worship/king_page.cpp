/*
 * Draws what the worship pages have in common: the king's figure, name, title and notice, and the
 * two worship buttons. A derived page builds a King from its server's message and passes it to
 * show(), then calls showName and showFigure when those details are known. The King kept here is
 * also what isKing and the notice editor go by.
 */
#include "pvp/worship/king_page.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "growth/titles/title.h"
#include "guild/hall/input_notice.h"
#include "protocol/records/character.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void KingPage::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modelTrans_spr->node());
    objKongQue->setActive(false);
    kingOnly->setActive(false);
    worshipping.ask();  // the answer to a worship of the page before may be on its way
}

void KingPage::show(const King& news)
{
    worshipping.answered();
    // This has to compare before king is replaced. The figure of a former king goes at once, while
    // the same king keeps his through an update.
    if (king.role != news.role)
        ui3DModel->ReleaseResModel();
    king = news;
    objKongQue->setActive(!king.isThere);
    kingOnly->setActive(king.isThere);
    labelEffectLeft->setText(king.freeEffect);
    labelEffectRight->setText(king.paidEffect);
    Global::SetGreyRecursively(freeWorshipBtn, king.freeLeft < 1);
    Global::SetGreyRecursively(moneyWorshipBtn, king.paidLeft < 1);
    textureTitle->node()->setActive(king.title > 0);
    titleWords->setText(wordsOnTitle(king.title));
    if (king.title > 0)
        showTitlePicture(textureTitle, king.title);
    showNotice(king.notice);
}

void KingPage::showName(const Text& name, const Text& guild)
{
    labelName->setText(StringHelper::GetShortName(name));
    Label_XianMeng->setText(
        guild.empty() ? "" : Global::GetTip("K_W_L_10815") + StringHelper::GetShortName(guild));
}

void KingPage::showFigure(const Ref<PlayerSculptParam>& look)
{
    // The figure's place is set here, so a derived page fills in only the looks.
    look->centerSprite = modelTrans_spr;
    ui3DModel->LoadClothModel(look);
}

void KingPage::showNotice(const Text& notice)
{
    labelAnnouncement->setText(notice);
}

bool KingPage::isKing() const
{
    // Role 0 stands for no king, so nobody passes then, and the player's own record isn't touched.
    return king.role != 0 && king.role == world::self()->roleID;
}

void KingPage::OnEdit()
{
    using LogicLibrary::InputNoticeLogic;
    if (!isKing())
        return Global::Alert(refusalKey(), true);
    const auto prompt = make<InputNoticeLogic::InitParam>();
    prompt->type = InputNoticeLogic::Prompt;
    prompt->defaultText = king.notice;
    // The editor answers later, so the callback carries a Ref to the page. What saving means is up
    // to the derived editNotice.
    prompt->saveCallBack = {Ref(this), [this](bool isConfirmed, const Text& notice) {
                                if (isConfirmed)
                                    editNotice(notice);
                            }};
    UIManager::Open("unioneditnotice", prompt);
}
