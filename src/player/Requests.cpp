#include "player/Requests.h"

#include <algorithm>
#include <vector>

#include "engine/core/Clock.h"

namespace {

struct Sent {
    int id = 0;
    std::string data;
    double time = 0;
};
std::vector<Sent> underWay;  // in the order in which they are answered

}  // namespace

bool Requests::Begin(int id, std::string data) {
    constexpr double kPatience = 5;  // seconds; then its answer counts as lost
    const double now = engine::Clock::RealTime();
    std::erase_if(underWay, [&](const Sent& sent) { return now - sent.time >= kPatience; });
    const bool isSent = std::ranges::any_of(
        underWay, [&](const Sent& sent) { return sent.id == id && sent.data == data; });
    if (!isSent) underWay.push_back({id, std::move(data), now});
    return !isSent;
}

void Requests::End(int id) {
    const auto answered = std::ranges::find(underWay, id, &Sent::id);
    if (answered != underWay.end()) underWay.erase(answered);
}

void Requests::Forget() {
    underWay.clear();
}
