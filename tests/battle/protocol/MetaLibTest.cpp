/*
 * Guards against schema changes that leave the protocol's digest behind. It joins the words of the
 * .records files and compares their MD5 with the one in MetaLib.
 */
#include "battle/protocol/MetaLib.h"

#include <openssl/evp.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "battle/Wire.h"

namespace BattleProtocol {
namespace {

/// Returns all words of the protocol's schemas, without the comments.
std::string Description() {
    // The set sorts the paths, as a directory is listed in no particular order and the digest
    // depends on it.
    std::set<std::filesystem::path> files;
    // The path is relative, so the test must run from the directory that contains src.
    for (const auto& file : std::filesystem::directory_iterator("src/battle/protocol"))
        if (file.path().extension() == ".records") files.insert(file.path());
    std::string description;
    for (const auto& path : files) {
        std::ifstream file(path);
        for (std::string line; std::getline(file, line);) {
            std::istringstream words(line.substr(0, line.find('#')));
            // Single spaces between words keep layout out of the digest.
            for (std::string word; words >> word;) description += word + " ";
        }
    }
    return description;
}

TEST(MetaLib, DigestMatchesTheProtocolSchemas) {
    const std::string description = Description();
    Bytes digest(16);
    ASSERT_TRUE(EVP_Digest(description.data(), description.size(), digest.data(), nullptr,
                           EVP_md5(), nullptr));
    EXPECT_EQ(MetaLib::getMd5Sum(), Hex(digest)) << "The protocol has changed: the battle server "
                                                    "needs the same change, and both this digest";
}

}  // namespace
}  // namespace BattleProtocol
