// Compares this codec with the protocol-buffer library, using a description of the same messages
// compiled for the library. Both must produce identical bytes.

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <random>

#include "net_messages/Codec.h"
#include "net_messages/MessageInfo.h"

namespace proto {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::DescriptorPool;
using google::protobuf::DynamicMessageFactory;
using google::protobuf::FieldDescriptor;
using google::protobuf::Reflection;
using ProtobufMessage = google::protobuf::Message;

// Builds the library's messages at run time from a file of descriptions, so no generated classes
// are needed. The factory must outlive the messages it makes; the tests hold them in local
// variables, which are gone before the fixture is destroyed.
class ProtobufCompatibilityTest : public testing::Test {
  protected:
    void SetUp() override {
        std::ifstream file(PROTOBUF_DESCRIPTORS, std::ios::binary);
        google::protobuf::FileDescriptorSet files;
        ASSERT_TRUE(files.ParseFromIstream(&file)) << PROTOBUF_DESCRIPTORS;
        // Only the first description in the file is used, so it must contain all the message
        // types. The result is null if the library finds it invalid.
        m_File = m_Pool.BuildFile(files.file(0));
        ASSERT_TRUE(m_File);
    }
    const google::protobuf::FileDescriptor* m_File = nullptr;

    // Creates an empty library message, or null if the description lacks the type. The description
    // has no nested names: "A.B" is looked up as "reference.A_B".
    std::unique_ptr<ProtobufMessage> Make(const MessageInfo& info) {
        std::string name = info.name;
        std::ranges::replace(name, '.', '_');
        const Descriptor* type = m_Pool.FindMessageTypeByName("reference." + name);
        return std::unique_ptr<ProtobufMessage>(type ? m_Factory.GetPrototype(type)->New()
                                                     : nullptr);
    }

    int Random(int from, int to) { return std::uniform_int_distribution(from, to)(m_Random); }

    /// Sets every field. Only required fields and list elements may be zero: for others the library
    /// would write a zero that was set explicitly, and this codec would not.
    void Fill(ProtobufMessage& message) {
        const Descriptor& type = *message.GetDescriptor();
        for (int i = 0; i < type.field_count(); ++i) {
            const FieldDescriptor& field = *type.field(i);
            // A list gets 0 to 3 elements, so empty lists are covered as well.
            const int count = field.is_repeated() ? Random(0, 3) : 1;
            for (int n = 0; n < count; ++n) Set(message, field, field.is_optional() ? 1 : 0);
        }
    }

    /// Sets required fields that the library would otherwise leave out.
    void FillRequired(ProtobufMessage& message) {
        const Descriptor& type = *message.GetDescriptor();
        const Reflection& reflection = *message.GetReflection();
        for (int i = 0; i < type.field_count(); ++i) {
            const FieldDescriptor& field = *type.field(i);
            // A required field that is not set would be missing from the library's bytes, while
            // this codec writes it as zero. Setting it explicitly to its default makes both write
            // the same.
            if (!field.is_required()) continue;
            switch (field.cpp_type()) {
                case FieldDescriptor::CPPTYPE_INT32:
                    reflection.SetInt32(&message, &field, 0);
                    break;
                case FieldDescriptor::CPPTYPE_BOOL:
                    reflection.SetBool(&message, &field, false);
                    break;
                case FieldDescriptor::CPPTYPE_STRING:
                    reflection.SetString(&message, &field, "");
                    break;
                default:
                    // Requesting the record marks it as present, even if nothing is set in it.
                    // Other types must not get here: a required number of another type would need
                    // its own case.
                    FillRequired(*reflection.MutableMessage(&message, &field));
            }
        }
    }

  private:
    void Set(ProtobufMessage& message, const FieldDescriptor& field, int minValue) {
        const Reflection& reflection = *message.GetReflection();
        const bool isList = field.is_repeated();
        switch (field.cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32: {
                // The upper limit is a random power of two from 2 to 2^30, so small and large
                // numbers both occur and take one to five bytes. About a quarter are negative and
                // take ten.
                const int value = Random(minValue, 1 << Random(1, 30)) * (Random(0, 3) ? 1 : -1);
                return isList ? reflection.AddInt32(&message, &field, value)
                              : reflection.SetInt32(&message, &field, value);
            }
            case FieldDescriptor::CPPTYPE_BOOL:
                // With a minimum of 1 the value is always true, as an optional false would not be
                // written by this codec.
                return isList ? reflection.AddBool(&message, &field, Random(0, 1))
                              : reflection.SetBool(&message, &field, Random(minValue, 1));
            case FieldDescriptor::CPPTYPE_INT64:
                // The values are multiples of 2^40, so one cut to 32 bits would become 0 and be
                // noticed. This type and the next are handled only as single fields, not as lists.
                return reflection.SetInt64(&message, &field, int64_t{Random(1, 9)} << 40);
            case FieldDescriptor::CPPTYPE_FLOAT:
                // Eighths are exact in binary and none of these is zero.
                return reflection.SetFloat(&message, &field, Random(1, 9) / 8.0f);
            case FieldDescriptor::CPPTYPE_STRING: {
                // From 128 characters on, the length itself takes two bytes, so both forms occur.
                const std::string text(Random(minValue, 200), 'x');
                return isList ? reflection.AddString(&message, &field, text)
                              : reflection.SetString(&message, &field, text);
            }
            default:
                // Records are filled recursively. This ends only if no type contains itself
                // through single fields.
                Fill(isList ? *reflection.AddMessage(&message, &field)
                            : *reflection.MutableMessage(&message, &field));
        }
    }

    // The pool is declared before the factory and so destroyed after it, because the factory's
    // types refer to descriptions in the pool.
    DescriptorPool m_Pool;
    DynamicMessageFactory m_Factory;
    // Starts from the default seed for each test, so a failure can be repeated.
    std::mt19937 m_Random;
};

TEST_F(ProtobufCompatibilityTest, FullMessagesMatchTheProtobufLibrary) {
    // Equal counts, together with the search by name below, show that neither side has a type that
    // the other lacks.
    EXPECT_EQ(static_cast<int>(AllMessages().size()), m_File->message_type_count());
    for (const MessageInfo* info : AllMessages()) {
        const auto reference = Make(*info);
        ASSERT_TRUE(reference) << info->name;
        Fill(*reference);
        const std::string theirs = reference->SerializeAsString();
        const auto message = Decode(theirs, *info);
        ASSERT_TRUE(message) << info->name;
        // Unknown fields are kept and written again, so the bytes could match even if this codec
        // did not know a field. This check rules that out.
        EXPECT_FALSE(message->unknownFields) << info->name;
        std::string ours;
        Encode(*message, *info, ours);
        EXPECT_EQ(ours, theirs) << info->name;
    }
}

TEST_F(ProtobufCompatibilityTest, EmptyMessagesMatchTheProtobufLibrary) {
    for (const MessageInfo* info : AllMessages()) {
        const auto reference = Make(*info);
        FillRequired(*reference);
        std::string ours;
        // Empty input is valid here and gives a message with nothing set, for which Encode must
        // still write the required fields.
        Encode(*Decode("", *info), *info, ours);
        EXPECT_EQ(ours, reference->SerializeAsString()) << info->name;
        // The library refuses bytes that lack a required field, so parsing them confirms that all
        // are there.
        EXPECT_TRUE(reference->ParseFromString(ours)) << info->name;
    }
}

}  // namespace
}  // namespace proto
