/*
 * Keeps the roles, the signing secret and the payments of a world in memory. Each method that
 * touches the roles or payments holds the one mutex for its whole length and hands out copies, so
 * callers get no reference into the lists. A changed plain field of a copied role counts only once
 * update has stored it under the role's id, while the states are shared by all copies. Payments
 * wait in a list until takePayments fetches them.
 */
#include "sandbox/server/accounts.h"

#include "core/text/md5.h"

#include <algorithm>
#include <random>

namespace sandbox {

Accounts::Accounts() : secret_(std::to_string(std::random_device()())) {}

Text Accounts::signature(const Text& account, int32_t loginTime) const
{
    // Needs no lock, as the secret is set in the constructor and no method changes it.
    return md5(account + "|" + std::to_string(loginTime) + "|" + secret_);
}

std::optional<Role> Accounts::add(Role role)
{
    const std::lock_guard lock(mutex_);
    if (std::ranges::count(roles_, role.name, &Role::name) > 0)
        return {};
    role.id = ++lastId_;
    return roles_.emplace_back(std::move(role));
}

void Accounts::update(const Role& role)
{
    const std::lock_guard lock(mutex_);
    std::ranges::replace_if(roles_, [&](const Role& kept) { return kept.id == role.id; }, role);
}

bool Accounts::remove(const Text& account, const Text& name)
{
    const std::lock_guard lock(mutex_);
    return std::erase_if(
        roles_, [&](const Role& role) { return role.account == account && role.name == name; });
}

std::vector<Role> Accounts::rolesOf(const Text& account) const
{
    const std::lock_guard lock(mutex_);
    std::vector<Role> own;
    std::ranges::copy_if(roles_, std::back_inserter(own),
                         [&](const Role& role) { return role.account == account; });
    return own;
}

std::optional<Role> Accounts::roleOf(int64_t id) const
{
    const std::lock_guard lock(mutex_);
    const auto role = std::ranges::find(roles_, id, &Role::id);
    return role == roles_.end() ? std::nullopt : std::optional(*role);
}

void Accounts::pay(const Payment& payment)
{
    const std::lock_guard lock(mutex_);
    // The order numbers stay in orders_ after takePayments, so an order that is reported again
    // later isn't paid twice.
    if (orders_.insert(payment.order).second)
        payments_.push_back(payment);
}

std::vector<Payment> Accounts::takePayments(int64_t role)
{
    const std::lock_guard lock(mutex_);
    std::vector<Payment> taken;
    const auto isHis = [role](const Payment& payment) { return payment.role == role; };
    std::ranges::copy_if(payments_, std::back_inserter(taken), isHis);
    std::erase_if(payments_, isHis);
    return taken;
}

}
