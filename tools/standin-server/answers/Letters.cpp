/*
 * Keeps a box of letters in the player's notes, and answers the requests to list, read, empty and
 * delete them. Requests first reach the box through LettersOf, which may add the welcome, and
 * those for a single letter go through Find, which refuses unknown ids. SendLetter adds to the
 * same box and tells the client. AgeLetters has to run once for each day that passes, because the
 * end of a letter is worked out from the days it has left.
 */
#include "standin-server/answers/Letters.h"

#include <algorithm>

#include "net_messages/Social.h"
#include "standin-server/Answer.h"
#include "standin-server/PassingTime.h"
#include "tables/Ids.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

constexpr int32_t kWelcome = 1;  // row of its text

void Put(Notes& notes, int32_t text, const Things& things, std::vector<std::string> params = {}) {
    Letter& letter = notes.letters.emplace_back();
    // Counts on even when letters are deleted, so an id is not used twice. The first is 1, and the
    // box stays sorted by id, as new letters go to its end.
    letter.id = ++notes.lastLetter;
    letter.text = text;
    letter.time = Now();
    letter.things = Heaped(things);
    letter.params = std::move(params);
}

/// Players who have never had a letter get a welcome first.
std::vector<Letter>& LettersOf(Player& player) {
    Notes& notes = player.notes;
    // Tests the counter and not the box, so that the welcome does not return after it has been
    // deleted.
    if (!notes.lastLetter) Put(notes, kWelcome, {{Ids::Items::Pearl, 20}});
    return notes.letters;
}

Letter& Find(Player& player, int32_t id) {
    auto& letters = LettersOf(player);
    const auto letter = std::ranges::find(letters, id, &Letter::id);
    if (letter == letters.end()) throw Refusal("ErrNotOpen");
    return *letter;
}

int32_t EndOf(const Letter& letter) {
    // Today moves on by one while AgeLetters takes one from the days left, so the end stays the
    // same: 3 days left today and 2 left tomorrow mean the same day.
    return BeginningOf(Today() + letter.daysLeft);
}

std::vector<MailAttachment> AttachmentsOf(const Letter& letter) {
    std::vector<MailAttachment> attachments;
    for (const Thing& thing : letter.things) {
        MailAttachment& attachment = attachments.emplace_back();
        attachment.item_tid = thing.item;
        attachment.item_num = thing.count;
    }
    return attachments;
}

void View(Player& player, const C2sViewMailReq& request, S2cViewMailRsp& reply) {
    for (const Letter& letter : LettersOf(player)) {
        // The client asks page by page with the last id it knows. With letters 1 to 5, a last id
        // of 2 and a count of 2, it gets 3 and 4.
        if (letter.id <= request.last_mail_id || std::ssize(reply.mails) >= request.cnt) continue;
        MailData& mail = reply.mails.emplace_back();
        mail.id = letter.id;
        mail.template_id = letter.text;
        mail.params = letter.params;
        mail.read = letter.isRead;
        mail.is_taken = letter.isTaken;
        mail.recv_time = letter.time;
        mail.del_time = EndOf(letter);
        mail.attachments = AttachmentsOf(letter);
    }
}

}  // namespace

void SendLetter(Player& player, int32_t text, const Things& things,
                std::vector<std::string> params) {
    Put(player.notes, text, things, std::move(params));
    S2cNewMailNotify notice;
    notice.new_cnt = 1;
    // Counted after Put, so the total includes the new letter.
    notice.total_cnt = static_cast<int32_t>(player.notes.letters.size());
    player.Tell(notice);
}

void AgeLetters(Player& player) {
    for (Letter& letter : player.notes.letters) --letter.daysLeft;
    std::erase_if(player.notes.letters, [](const Letter& letter) { return letter.daysLeft <= 0; });
}

std::span<const Answer> LetterAnswers() {
    static const Answer answers[] = {
        &View,
        [](Player& player, const C2sReadMailReq& request, S2cReadMailRsp& reply) {
            Letter& letter = Find(player, request.mail_id);
            letter.isRead = true;
            reply.mail_id = letter.id;
            reply.del_time = EndOf(letter);
        },
        [](Player& player, const C2sFetchMailReq& request, S2cFetchMailRsp& reply) {
            Letter& letter = Find(player, request.mail_id);
            // A letter without things has nothing to fetch, and is refused like one that was
            // emptied before.
            if (letter.isTaken || letter.things.empty()) throw Refusal("ErrNotOpen");
            letter.isTaken = true;
            reply.mail_id = letter.id;
            reply.attachments = AttachmentsOf(letter);
            reply.is_taken = 1;
            reply.del_time = EndOf(letter);
            // Give gets a copy, because a new letter can move the others in memory, and the
            // reference would then point nowhere.
            player.Give(Things(letter.things));  // last, as it may add another letter
        },
        [](Player& player, const C2sOneKeyFetchMailReq& request, S2cOneKeyFetchMailRsp& reply) {
            Things all;
            for (Letter& letter : LettersOf(player)) {  // expired ones are missing
                if (letter.isTaken || !std::ranges::count(request.mail_list, letter.id)) continue;
                letter.isTaken = true;
                all.insert(all.end(), letter.things.begin(), letter.things.end());
                MailTakenList& taken = reply.succ_list.emplace_back();
                taken.id = letter.id;
                taken.is_taken = 1;
                taken.del_time = EndOf(letter);
            }
            if (reply.succ_list.empty()) throw Refusal("ErrNotOpen");
            // Waits until the loop is over: a letter added by Give could invalidate the iterators
            // of the box while it is being walked through.
            player.Give(all);
        },
        [](Player& player, const C2sDelMailReq& request, S2cDelMailRsp& reply) {
            // Find comes first to refuse an unknown id, which the erasing below would silently
            // ignore.
            reply.mail_id = Find(player, request.mail_id).id;
            std::erase_if(player.notes.letters,
                          [&](const Letter& letter) { return letter.id == request.mail_id; });
        },
    };
    return answers;
}

}  // namespace standin
