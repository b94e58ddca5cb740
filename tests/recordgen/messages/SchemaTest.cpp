/*
 * Feeds short message definitions to messages::Library, which reads the folder as it is
 * constructed, and compares the error text with the expected one.
 */
#include "recordgen/messages/Schema.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "recordgen/Lines.h"

namespace {

TEST(MessagesSchema, RejectsInvalidMessageDefinitions) {
    const std::string folder = testing::TempDir() + "messages_" + std::to_string(getpid());
    std::filesystem::create_directories(folder + "/x");
    // An empty error marks a valid text: the first case shows that a message may refer to one
    // defined further down.
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"message C2sA 1\n    1 int32 a\n    2 C2sB b[]\nmessage C2sB 2\n", ""},
        {"message C2sA 1\nid c2s_b 1\n", "2: id 1 is taken by c2s_a"},
        {"message C2sA 1\nmessage C2sA 2\n", "2: proto.client.C2sA is defined twice"},
        {"record A\n    2 int32 a\n    2 int32 b\n", "3: tags must be numbers in ascending order"},
        {"record A\n    1 int32 a\n    2 int32 a\n", "3: 'a' is defined twice"},
        {"record A\n    1 uint32 a\n", "2: unknown or ambiguous message 'uint32'"},
        {"record A\n    1 A a\n", "1: A contains itself, or nests too deeply"},
    };
    for (const auto& [text, error] : cases) {
        std::ofstream(folder + "/x/A.messages") << text;
        std::string what;
        try {
            messages::Library(folder, "x");
        } catch (const schema::Error& caught) {
            // sizeof also counts the terminating zero, which makes up for the colon after the
            // path. What remains starts with the line number, as in "2: id 1 is taken by c2s_a".
            what = std::string(caught.what()).substr(folder.size() + sizeof("/x/A.messages"));
        }
        EXPECT_EQ(what, error) << text;
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
