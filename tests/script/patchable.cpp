/*
 * Gives the classes that the script tests call and patch simple, predictable results. A result
 * shows which method ran and with what: sort names its overload, price and weigh depend on count,
 * and title differs between Item and Sword. Most methods only read their object, so tests set the
 * fields first.
 */
#include "tests/script/patchable.h"

namespace Patchable {

int Item::made = 0;
bool Item::closes = false;

Item::Item(Text name) : name(std::move(name))
{
    ++made;
}

Item::~Item()
{
    // The object is already ending when hook runs here, which lets a test see how a patched method
    // treats it.
    if (closes)
        hook();
}

Text Item::title() const
{
    return name + " x" + std::to_string(count);
}

void Item::hook() {}

bool Item::offer(int count, const Text& to)
{
    return count > 0 && !to.empty();
}

Price Item::price() const
{
    return {"gold", count * 10};
}

// Makes a counted reference from the bare address, so the object must be one that references own.
Ref<Item> Item::self()
{
    return this;
}

const Text& Item::label() const
{
    return name;
}

bool Item::isLike(const Item& other) const
{
    return name == other.name;
}

void Item::addTo(Text& list) const
{
    list += name;
}

int Item::weigh(int factor)
{
    return factor * count;
}

int Item::weigh(const Text& unit)
{
    return int(unit.size());
}

void Item::eachMark(Callback<int> told)
{
    for (const int mark : marks)
        told(mark);
}

// The caller can write to the list through the result. The list must have an item, and the
// reference ends when the list moves its storage.
int& Item::firstMark()
{
    return marks[0];
}

int Item::tax(int amount)
{
    // Whole division drops the rest: 50 gives 5, and so does 59.
    return amount / 10;
}

int Item::countPlaces(const Map<int, Text>& places)
{
    return places.size();
}

Text Item::sort(const List<Ref<Item>>& items)
{
    return "items" + std::to_string(items.size());
}

Text Item::sort(const List<int>& numbers)
{
    return "numbers" + std::to_string(numbers.size());
}

Text Item::sort(const List<Text>& words)
{
    return "words" + std::to_string(words.size());
}

Text Item::answer(bool agrees)
{
    return agrees ? "yes" : "no";
}

Text Item::join(const Text& between, const ValueList& words)
{
    Text all;
    // The separator precedes every word, the first included: "-" with a and b gives "-a-b".
    for (const Value& word : words)
        all += between + word.to<Text>();
    return all;
}

int Item::secret(int factor) const
{
    return factor + 1;
}

int Item::callSecret(int factor)
{
    return secret(factor);
}

Sword::Sword() : Item("Sword") {}

Text Sword::title() const
{
    // The qualified call runs the base's version directly; a plain one would call this method
    // again without end.
    return "Sharp " + Item::title();
}

Shop::Shop(int size) : size(size) {}

Shop& Shop::Instance()
{
    // Made at the first call and kept until the program ends, so callers get the same shop each
    // time.
    static Shop shop(20);
    return shop;
}

int Shop::open()
{
    return 0;
}

int Shop::fee(int amount)
{
    return amount;
}

int Shop::fee(int first, int second)
{
    return first + second;
}

int Shop::open(int hour)
{
    return hour;
}

int Shop::price(const Text& item)
{
    return int(item.size());
}

Text Shop::line(char sign, int length)
{
    // The length must not be negative, since the conversion to size_t would make it huge.
    return Text(size_t(length), sign);
}

int Shop::placeOf(const ChangedItem& change)
{
    return change.fromServer ? change.position : -1;
}

Market::Market() : Shop(100) {}

Text Market::openStalls(const Text& first, const Text& second)
{
    return first + second;
}

Deal::Deal(const Price& price) : price(&price) {}

const Price& Deal::cheaper(const Price& other) const
{
    // At equal amounts the deal keeps its own price. The result is one of the two addresses, never
    // a copy.
    return other.amount < price->amount ? other : *price;
}

}
