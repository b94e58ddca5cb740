/*
 * Keeps a player's letters and answers requests to list, read, claim and delete them. Other code
 * adds letters through SendLetter and must call BeginDayOfLetters once for each new day, as that
 * is what makes them expire. Handlers reach the letters through LettersOf, which creates the
 * welcome on first use. All of them live in one vector, so adding a letter may move the others and
 * invalidate references to them.
 */
#include "standin-server/handlers/Letters.h"

#include <algorithm>

#include "net_messages/Social.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Gems.h"
#include "standin-server/RequestHandler.h"
#include "tables/Ids.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

constexpr int32_t kWelcome = 1;  // row of its text

// Ids count up from 1 and are not reused after a deletion. New letters go to the end, so the
// vector stays sorted by id.
void AddLetter(ServerData& serverData, int32_t text, const ItemStacks& things,
               std::vector<std::string> params = {}) {
    Letter& letter = serverData.letters.emplace_back();
    letter.id = ++serverData.lastLetter;
    letter.text = text;
    letter.time = Now();
    letter.things = MergeStacks(things);
    letter.params = std::move(params);
}

/// Players who have never had a letter get a welcome first.
std::vector<Letter>& LettersOf(Player& player) {
    ServerData& serverData = player.serverData;
    // Tests the last id given, not whether the list is empty, so deleting all letters does not
    // bring the welcome back.
    if (!serverData.lastLetter) AddLetter(serverData, kWelcome, {{Ids::Items::Pearl, 20}});
    return serverData.letters;
}

Letter& Find(Player& player, int32_t id) {
    auto& letters = LettersOf(player);
    const auto letter = std::ranges::find(letters, id, &Letter::id);
    if (letter == letters.end()) throw Refusal("ErrNotOpen");
    return *letter;
}

// The result stays the same from day to day, because daysLeft falls as Today() rises: 3 days left
// on day 100 and 2 left on day 101 both give the start of day 103.
int32_t ExpiryTime(const Letter& letter) {
    return StartOfDay(Today() + letter.daysLeft);
}

int64_t CountGems(const Player& player, const Letter& letter) {
    int64_t gems = 0;
    for (const ItemStack& stack : letter.things)
        if (IsGem(player, stack.item)) gems += stack.count;
    return gems;
}

std::vector<MailAttachment> AttachmentsOf(const Letter& letter) {
    std::vector<MailAttachment> attachments;
    for (const ItemStack& stack : letter.things) {
        MailAttachment& attachment = attachments.emplace_back();
        attachment.item_tid = stack.item;
        attachment.item_num = stack.count;
    }
    return attachments;
}

void View(Player& player, const C2sViewMailReq& request, S2cViewMailRsp& reply) {
    for (const Letter& letter : LettersOf(player)) {
        // The client fetches the list in portions, passing the last id it knows. With letters 1 to
        // 5, last_mail_id 2 and cnt 2, it gets 3 and 4.
        if (letter.id <= request.last_mail_id || std::ssize(reply.mails) >= request.cnt) continue;
        MailData& mail = reply.mails.emplace_back();
        mail.id = letter.id;
        mail.template_id = letter.text;
        mail.params = letter.params;
        mail.read = letter.isRead;
        mail.is_taken = letter.isTaken;
        mail.recv_time = letter.time;
        mail.del_time = ExpiryTime(letter);
        mail.attachments = AttachmentsOf(letter);
    }
}

}  // namespace

void SendLetter(Player& player, int32_t text, const ItemStacks& things,
                std::vector<std::string> params) {
    LettersOf(player);  // adds the welcome before a first letter
    AddLetter(player.serverData, text, things, std::move(params));
    S2cNewMailNotify notice;
    notice.new_cnt = 1;
    // Counts all letters that are kept, including those already read or claimed.
    notice.total_cnt = static_cast<int32_t>(player.serverData.letters.size());
    player.Send(notice);
}

void BeginDayOfLetters(Player& player) {
    // Goes to the stored letters directly, as LettersOf could add a welcome that would lose a day
    // at once.
    for (Letter& letter : player.serverData.letters) --letter.daysLeft;
    std::erase_if(player.serverData.letters,
                  [](const Letter& letter) { return letter.daysLeft <= 0; });
}

std::span<const RequestHandler> LetterHandlers() {
    static const RequestHandler handlers[] = {
        &View,
        [](Player& player, const C2sReadMailReq& request, S2cReadMailRsp& reply) {
            Letter& letter = Find(player, request.mail_id);
            letter.isRead = true;
            reply.mail_id = letter.id;
            reply.del_time = ExpiryTime(letter);
        },
        [](Player& player, const C2sFetchMailReq& request, S2cFetchMailRsp& reply) {
            Letter& letter = Find(player, request.mail_id);
            // A letter can be claimed once, and only if it has something to give.
            if (letter.isTaken || letter.things.empty()) throw Refusal("ErrNotOpen");
            letter.isTaken = true;
            reply.mail_id = letter.id;
            reply.attachments = AttachmentsOf(letter);
            reply.is_taken = 1;
            reply.del_time = ExpiryTime(letter);
            // Grant gets a copy, because a letter added meanwhile could move the vector and with
            // it the things being granted.
            player.Grant(ItemStacks(letter.things));  // last, as it may add another letter
        },
        [](Player& player, const C2sOneKeyFetchMailReq& request, S2cOneKeyFetchMailRsp& reply) {
            ItemStacks all;
            // Free places in the gem bag, reduced below by each letter that is accepted.
            int64_t room = kMaxGems - std::ssize(player.data.gem_bag);
            const char* reason = "ErrNotOpen";
            // Going through the letters instead of the requested ids means that an id listed twice
            // is still claimed once.
            for (Letter& letter : LettersOf(player)) {  // expired ones are missing
                if (letter.isTaken || !std::ranges::count(request.mail_list, letter.id)) continue;
                const int64_t gems = CountGems(player, letter);
                // Letters without gems pass even if the bag is full. With room for 5 and letters
                // holding 4, 3 and 1 gems, the first and third are taken and the second stays
                // unclaimed.
                if (gems && gems > room) {  // other letters can be claimed nevertheless
                    reason = "ErrGemsFull";
                    continue;
                }
                room -= gems;
                letter.isTaken = true;
                all.insert(all.end(), letter.things.begin(), letter.things.end());
                MailTakenList& taken = reply.succ_list.emplace_back();
                taken.id = letter.id;
                taken.is_taken = 1;
                taken.del_time = ExpiryTime(letter);
            }
            // The reason matters only if nothing could be claimed. A partial success does not
            // mention letters left behind for lack of room.
            if (reply.succ_list.empty()) throw Refusal(reason);
            // Granted after the loop, since a letter added during it would invalidate the
            // iteration.
            player.Grant(all);
        },
        [](Player& player, const C2sDelMailReq& request, S2cDelMailRsp& reply) {
            // Find refuses unknown ids. The id is copied into the reply before the letter is
            // erased.
            reply.mail_id = Find(player, request.mail_id).id;
            std::erase_if(player.serverData.letters,
                          [&](const Letter& letter) { return letter.id == request.mail_id; });
        },
    };
    return handlers;
}

}  // namespace standin
