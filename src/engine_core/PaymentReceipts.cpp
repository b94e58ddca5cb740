#include "engine_core/PaymentReceipts.h"

#include <algorithm>
#include <cctype>

#include "engine_core/Files.h"

namespace engine {
namespace {

/// Order numbers come from a server and become file names, so they are checked.
bool IsOrderNumber(const std::string& order) {
    return !order.empty() &&
           std::ranges::all_of(order, [](unsigned char c) { return std::isalnum(c) || c == '-'; });
}

}  // namespace

bool PaymentReceipts::Add(const std::string& order) const {
    return IsOrderNumber(order) && Files::Write(m_Folder + order, {});
}

bool PaymentReceipts::Has(const std::string& order) const {
    return IsOrderNumber(order) && Files::Exists(m_Folder + order);
}

}  // namespace engine
