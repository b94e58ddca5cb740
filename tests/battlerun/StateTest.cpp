/*
 * Searches the memory of a running battle for bytes that steer it but are missing from its state
 * hash. The replaced operators new and delete note the blocks of the battle while s_Noted points
 * to a map. The test then forks copies of the process, puts one byte back to an earlier value in a
 * copy and compares the hash, at once and 50 frames later, with the untouched course. Copies
 * answer through their exit status and a shared report, as their other memory is lost when they
 * end.
 */
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <sstream>

#include "WrittenLog.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/BattleRun.h"
#include "battlerun/Growth.h"
#include "battlerun/StageRecord.h"
#include "tables/GameDataMgr.h"

#ifndef __SANITIZE_ADDRESS__  // which has operators of its own

namespace {

/// Memory that somebody has asked for.
struct Block {
    size_t size = 0;
    const void* asker = nullptr;  // the code behind the call
};
using Blocks = std::map<uint8_t*, Block>;
Blocks* s_Noted = nullptr;  // none while nobody wants to know

/// To note asks for memory, too.
template <class Do>
void Note(Do what) {
    // The pointer is null while the map is changed, because the map allocates nodes through these
    // same operators and would otherwise call itself without end.
    if (Blocks* blocks = std::exchange(s_Noted, nullptr)) {
        what(*blocks);
        s_Noted = blocks;
    }
}

void* Given(void* memory, size_t size, const void* asker) {
    if (!memory) throw std::bad_alloc();
    Note([&](Blocks& blocks) { blocks[static_cast<uint8_t*>(memory)] = {size, asker}; });
    return memory;
}

void TakeBack(void* memory) {
    // Erasing an unknown address does nothing, so null and blocks handed out while nobody took
    // notes pass through here as well.
    Note([&](Blocks& blocks) { blocks.erase(static_cast<uint8_t*>(memory)); });
    std::free(memory);
}

}  // namespace

void* operator new(size_t size) {
    // The return address must be taken in the operator itself. Within Given() it would name this
    // line and not the code that asked.
    return Given(std::malloc(size), size, __builtin_return_address(0));
}
void* operator new(size_t size, std::align_val_t alignment) {
    const auto line = static_cast<size_t>(alignment);
    // aligned_alloc() gets a multiple of the alignment: 100 bytes at 64 become (100 + 63) / 64 *
    // 64 = 128. The note keeps the 100 that were asked for.
    return Given(std::aligned_alloc(line, (size + line - 1) / line * line), size,
                 __builtin_return_address(0));
}
void operator delete(void* memory) noexcept {
    TakeBack(memory);
}
void operator delete(void* memory, size_t) noexcept {
    TakeBack(memory);
}
// free() takes memory from aligned_alloc() too, so neither size nor alignment is needed.
void operator delete(void* memory, std::align_val_t) noexcept {
    TakeBack(memory);
}
void operator delete(void* memory, size_t, std::align_val_t) noexcept {
    TakeBack(memory);
}

namespace {

/// Puts back single bytes that have changed lately, each in a copy of the process. Where the battle
/// then tells the same state, but goes another way, a State() has left something out.
class StateTest : public testing::Test {
  protected:
    // The result of a copy, small enough for an exit status. Told means that the hash noticed the
    // change at once, Matters that only a later hash did, and Broken that the copy threw, crashed
    // or ran out of time.
    enum Outcome { Same, Told, Matters, Broken };
    struct Found {
        uint8_t* block;
        size_t place;
        int before, now;
    };
    // Lies in shared memory, hence the plain array: the elements of a vector would lie on the heap
    // of the copy and be lost with it.
    struct Report {
        uint64_t later;  // the state when nothing is touched
        size_t count;
        Found found[100];
    };

    StateTest()
        : m_Report(static_cast<Report*>(mmap(nullptr, sizeof(Report), PROT_READ | PROT_WRITE,
                                             MAP_SHARED | MAP_ANONYMOUS, -1, 0))) {
        m_Tables.OnInit();
        const auto growth = GrowthAt("tools/dayrun/free.txt", "day 14");
        m_Record = MakeStageRecord({.stage = 10, .growth = *growth});
        // Only the battle is noted, not the tables or the record.
        s_Noted = &m_Blocks;
        m_Run.emplace(*m_Record, Shopping::Close);  // a bought skill changes what its rows say
        s_Noted = nullptr;
    }
    ~StateTest() override { munmap(m_Report, sizeof(Report)); }

    void Step(int frames) {
        s_Noted = &m_Blocks;
        for (int i = 0; i < frames; ++i) m_Run->Step();
        s_Noted = nullptr;
    }

    /// Between this frame and the tenth from here.
    std::span<const Found> FindUntold() {
        constexpr int kFrames = 10;
        *m_Report = {};
        // All steps happen in a copy, so the battle of the test stays at its frame.
        InCopy([&] {
            std::map<uint8_t*, std::vector<uint8_t>> before;
            for (const auto& [at, block] : m_Blocks) before[at].assign(at, at + block.size);
            Step(kFrames);
            const uint64_t now = Hash();
            // A copy of the copy plays on untouched. InCopy() waits for it, so the hash to compare
            // with is ready before the first Compare().
            InCopy([&] {
                m_Report->later = LaterHash();
                return Same;
            });
            for (const auto& [at, bytes] : before)
                if (m_Blocks.contains(at) && m_Blocks[at].size == bytes.size())
                    Compare(at, bytes, now);
            return Same;
        });
        // Still zero if the copy failed before it could write the hash. An empty list of finds
        // would then prove nothing.
        EXPECT_NE(m_Report->later, 0U);
        return {m_Report->found, m_Report->count};
    }

    /// Not what lies in a pool, where others may still name it by its id, nor what only draws.
    bool Tells(uint8_t* block) {
        const uint64_t now = Hash();
        // Flips the lowest bit in both halves of each word that isn't a pointer, and needs two
        // flips that change the hash. A copy that breaks on the way is not Same, so its block
        // counts as telling, too.
        return InCopy([&] {
                   int told = 0;
                   for (size_t i = 0; i + kPointer <= m_Blocks[block].size; i += kPointer) {
                       if (IsPointer(&block[i])) continue;
                       for (const size_t half : {i, i + kPointer / 2}) {
                           block[half] ^= 1;
                           told += Hash() != now;
                           block[half] ^= 1;
                           if (told > 1) return Told;
                       }
                   }
                   return Same;
               }) != Same;
    }

    /// How to find the class.
    std::string AskerOf(uint8_t* block) {
        const auto* asker = static_cast<const char*>(m_Blocks[block].asker);
        Dl_info code{};
        dladdr(asker, &code);
        std::ostringstream command;
        // Only builds the command for the reader to run. The return address lies behind the call,
        // so one is subtracted to land within it: 0x1235 in a module at 0x1000 gives 234.
        command << "addr2line -ifCpe " << code.dli_fname << " " << std::hex
                << asker - static_cast<const char*>(code.dli_fbase) - 1;
        return command.str();
    }

  private:
    static constexpr size_t kPointer = sizeof(void*);

    uint64_t Hash() const { return m_Run->Outcome().hash; }
    // Moves the battle on by 50 frames, so it is for copies only.
    uint64_t LaterHash() {
        constexpr int kFrames = 50;
        Step(kFrames);
        return Hash();
    }

    template <class Do>
    static Outcome InCopy(Do what) {
        const pid_t copy = fork();
        if (copy == 0) {
            constexpr int kSeconds = 60;
            alarm(kSeconds);  // it may wait for ever
            close(STDERR_FILENO);
            try {
                // Leaves without destructors or the remaining tests, which belong to the original
                // process.
                _exit(what());
            } catch (...) {
                _exit(Broken);
            }
        }
        int status = 0;
        waitpid(copy, &status, 0);
        return WIFEXITED(status) ? static_cast<Outcome>(WEXITSTATUS(status)) : Broken;
    }

    void Compare(uint8_t* block, const std::vector<uint8_t>& before, uint64_t now) {
        constexpr int kTries = 2;  // for each class and place
        for (size_t i = 0; i < before.size(); ++i) {
            // The start of the word that holds the byte: with pointers of 8 bytes, place 13
            // belongs to the word at 8.
            const size_t word = i / kPointer * kPointer;
            if (before[i] == block[i] || word + kPointer > before.size() ||
                IsPointer(&before[word]) || IsPointer(&block[word]) ||
                ++m_Tries[{m_Blocks[block].asker, i}] > kTries)
                continue;
            const Outcome outcome = InCopy([&] {
                block[i] = before[i];
                if (Hash() != now) return Told;
                return LaterHash() == m_Report->later ? Same : Matters;
            });
            if (outcome != Matters) continue;
            // Gives up the rest of the block, either because the block as a whole isn't part of
            // the told state or because the report is full.
            if (!Tells(block) || m_Report->count == std::size(m_Report->found)) return;
            m_Report->found[m_Report->count++] = {block, i, before[i], block[i]};
        }
    }

    // True for values within the range of the noted blocks and for addresses in a loaded module.
    // Such words are left alone, since an old address may name memory that is gone. Null is not a
    // pointer here.
    bool IsPointer(const uint8_t* at) const {
        uint8_t* value = nullptr;
        std::memcpy(&value, at, sizeof value);
        Dl_info code;
        return (value >= m_Blocks.begin()->first && value <= m_Blocks.rbegin()->first) ||
               dladdr(value, &code);
    }

    const WrittenLog m_Log;
    GameDataMgr m_Tables;
    std::unique_ptr<BattleCreateParams> m_Record;
    Report* const m_Report;  // copies write here, too
    Blocks m_Blocks;
    std::map<std::pair<const void*, size_t>, int> m_Tries;
    // Declared last and so destroyed first, while the tables and the record still exist.
    std::optional<BattleRun> m_Run;
};

TEST_F(StateTest, TellsWhateverALaterFrameDecidesBy) {
    constexpr int kMoments = 3, kApart = 200;  // frames
    for (int moment = 0; moment < kMoments; ++moment) {
        // Looks at frames 200, 400 and 600, as the search itself does not move this battle.
        Step(kApart);
        for (const Found& found : FindUntold())
            if (Tells(found.block))  // also when the byte had its earlier value
                ADD_FAILURE() << "byte " << found.place << " of this class was " << found.before
                              << " and is " << found.now << ":\n"
                              << AskerOf(found.block);
    }
}

}  // namespace

#endif
