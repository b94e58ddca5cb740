/*
 * Keeps the player's balance in an array private to this file and derives the server's time from
 * the login. Other code reaches the balance only through SetMoney and GetMoney.
 */
#include "session/UIMainContext.h"

#include <array>

#include "base/SafeMath.h"
#include "engine_core/Clock.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"

namespace {

std::array<int32_t, static_cast<size_t>(MobaResDBMeta::MoneyType::MONEYTYPE_MAX)> moneySet{};

}  // namespace

const int32_t UIMainContext::heroResId = Ids::Units::Keeper;
const int32_t UIMainContext::baseResId = Ids::Units::SeaWall;

void UIMainContext::ResetData() {
    bLogin_InRoom = 0;
    bRealName = false;
    ResetMoney();
}

void UIMainContext::ResetMoney() {
    moneySet.fill(0);
}

int32_t UIMainContext::GetServerTime() {
    // Adds the seconds elapsed since login: a login at server time 1000 and clock 20 gives 1030 at
    // clock 50.
    return loginServerTime + ToInt(engine::Clock::RealTime() - loginTime);
}

void UIMainContext::SetMoney(MoneyType kind, int32_t value) {
    // A negative kind becomes a huge index, so it is ignored too.
    const auto index = static_cast<size_t>(kind);
    if (index < moneySet.size()) moneySet[index] = value;
}

int32_t UIMainContext::GetMoney(MoneyType kind) {
    const auto index = static_cast<size_t>(kind);
    return index < moneySet.size() ? moneySet[index] : 0;
}
