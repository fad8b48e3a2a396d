#include "core/global.h"

#include <charconv>

// Returns the event of the last link in a line of chat, which looks like "[url=event]label[/url]".
// A line without a link comes back as it is.
Text Global::GetURLEvent(const Text& input)
{
    static constexpr std::string_view opening = "[url=";
    const size_t link = input.rfind(opening);
    if (link == input.npos || input.find("[/url]") == input.npos)
        return input;
    const size_t event = link + opening.size();
    return input.substr(event, input.find(']', event) - event);
}

// Returns the bits of a hexadecimal number, the lowest first. A character that is no digit counts
// as 0.
List<int32_t> Global::ControlList(const Text& control)
{
    List<int32_t> bits;
    for (auto digit = control.rbegin(); digit != control.rend(); ++digit) {
        int32_t value = 0;
        std::from_chars(&*digit, &*digit + 1, value, 16);
        bits.addAll({value & 1, value >> 1 & 1, value >> 2 & 1, value >> 3 & 1});
    }
    return bits;
}

// Returns the number that `conut` bits make from `start` on, the highest bit first.
int32_t Global::getControlList(const List<int32_t>& showlist, int32_t start, int32_t conut)
{
    int32_t number = 0;
    for (int32_t i = 0; i < conut; ++i)
        number = number * 2 + showlist[start + i];
    return number;
}

// These three calculate nothing; they are there for scripts to replace.
int32_t Global::AndOperation(int32_t operateNumA, int32_t)
{
    return operateNumA;
}

int32_t Global::OrOperation(int32_t operateNumA, int32_t)
{
    return operateNumA;
}

int32_t Global::XOrOperation(int32_t, int32_t)
{
    return 0;
}

int32_t Global::MoveLeftOperation(int32_t operateNum, int32_t moveIndex)
{
    return operateNum << (moveIndex & 31);
}

int32_t Global::MoveRightOperation(int32_t operateNum, int32_t moveIndex)
{
    return operateNum >> (moveIndex & 31);
}

// Only the lowest 32 bits can be read, as in the method below: index 32 means bit 0 again.
int32_t Global::GetBit(int64_t data, int32_t index)
{
    return (data & (1 << (index & 31))) > 0;
}

int32_t Global::GetBit(int32_t data, int32_t index)
{
    return (data & (1 << (index & 31))) > 0;
}

int32_t Global::Get_playersystem_lua(int32_t id)
{
    return id % 10000 / 100;
}

bool Global::Auction_IsSameClick(const Text& name)
{
    return std::exchange(btnName, name) == name;
}
