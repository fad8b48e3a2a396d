/*
 * Fills one row of the title list from a title's state, and passes clicks on rows and headings on
 * through callbacks.
 */
#include "growth/titles/title_tab.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/titles/title.h"

void TitleObjData::show(const Ref<TitleDate>& title, bool isChosen)
{
    title_ = title;
    const int32_t state = title->state();
    label_Font->setText(title->name());
    Global::SetGrey(sprite_bg, state != TitleDate::Ready && !title->isOwned());
    sprite_RedPoint->setActive(state == TitleDate::Ready);
    dress_go->setActive(state == TitleDate::Worn);
    chosen_go->setActive(isChosen);
}

void TitleObjData::SetFontLua()
{
    // Needs an earlier show, which sets title_. A later show sets the red point anew from the
    // state.
    if (title_->isOwned() && title_->isCustom())
        sprite_RedPoint->setActive(title_->holdsItsItem());
}

void TitleObjData::Click_Title()
{
    Global::OpenCloseSound();
    choose(title_);
}

void TitleTab::Click_TitelBtn()
{
    Global::OpenCloseSound();
    chosen();
}
