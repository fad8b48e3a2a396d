/*
 * Splits a number into digits and shows each as a sprite. SetNumber works out the text, the slots
 * in use and the node's place, and MakeNumber then fills the sprites from these.
 */
#include "ui/widgets/make_number.h"

#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/widget.h"

void UIMakeNumber::onCreate()
{
    // The place is saved first, because MakeNumber moves the node relative to it.
    m_positionX = node()->localPosition().x;
    MakeNumber(m_number);
}

// If the number has more digits than there are pictures, its first digits remain.
void UIMakeNumber::SetNumber(int32_t num)
{
    m_number = num;
    m_bitLen = m_numberSprites.size();
    m_numStr = std::to_string(num);
    if (int32_t(m_numStr.size()) > m_bitLen) {
        // With 3 slots, 12345 becomes 123.
        m_numStr.resize(size_t(m_bitLen));
        m_number = BQUtil::ParseInt(m_numStr);
    }
    m_numLen = int32_t(m_numStr.size());

    const int32_t free = m_bitLen - m_numLen;
    m_beginIndex = m_padding == PaddingType::Right ? free : 0;
    m_endIndex = m_beginIndex + m_numLen - 1;

    float shift = 0;
    if (m_padding == PaddingType::Middle && m_bitLen > 1) {
        const auto slotX = [&](int slot) {
            return m_numberSprites[slot]->node()->localPosition().x;
        };
        // Three digits in 5 slots that are 20 apart leave 2 free, so the node moves by 20 * 2 / 2
        // = 20.
        shift = (slotX(1) - slotX(0)) * float(free) / 2;
    }
    TransformExpand::BQSetX(node(), m_positionX + shift);
}

void UIMakeNumber::MakeNumber(int32_t num)
{
    SetNumber(num);
    for (int32_t i = 0; i < m_bitLen; ++i) {
        const Ref<Sprite>& sprite = m_numberSprites[i];
        const bool hasDigit = i >= m_beginIndex && i <= m_endIndex;
        sprite->node()->setActive(hasDigit || m_showFullBits);
        if (!sprite->node()->active())
            continue;
        sprite->setSpriteName(m_textureNamePrefix +
                              (hasDigit ? m_numStr[size_t(i - m_beginIndex)] : '0'));
        sprite->fitToPixels();
    }
}
