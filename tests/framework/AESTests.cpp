/*
 * Checks the AES text cipher and the Settings that hold its secrets. The cipher tests pass
 * password, salt and vector themselves, so the results are fixed and can be compared with known
 * cipher texts. The Settings tests leave out salt and vector, and the cipher must then find the
 * same ones again after a reload. Settings are shared by the program, so each of those tests loads
 * a file of its own and lets go of it afterwards.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "framework/util/AES.h"
#include "framework/util/Settings.h"

namespace {
constexpr const char* Password = "password10";
constexpr const char* Salt = "saltsalt";
// Sixteen characters make one AES block, the length the cipher needs; the five of "short" are
// refused below.
constexpr const char* Vector = "0123456789abcdef";

struct CipherCase {
    std::string plain, cipher;
};
struct CipherTest : testing::TestWithParam<CipherCase> {};

// The cipher texts come from another implementation of the same standards.
TEST_P(CipherTest, AgreesWithOtherImplementations) {
    auto& [plain, cipher] = GetParam();
    EXPECT_EQ(AES::Encrypt(plain, Password, Salt, Vector), cipher);
    std::string throughAnAddress = cipher;
    std::replace(throughAnAddress.begin(), throughAnAddress.end(), '+', ' ');
    EXPECT_EQ(AES::Decrypt(throughAnAddress, Password, Salt, Vector), plain);
}
// The repeated text has 57 bytes in UTF-8, where ü and ß take two each, and is padded to 64, or
// four blocks.
INSTANTIATE_TEST_SUITE_P(
    Texts, CipherTest,
    testing::Values(CipherCase{"", "CvJTBDZj1OAKvZvUpmlOrg=="},
                    CipherCase{
                        "Murmelvale: grüßeMurmelvale: grüßeMurmelvale: grüße",
                        "fxS1xs6eMuDGXm5XIbMpRR6iI4LP5FkkAkPkvUGHrYQA7hxLSKbplVdFxRJJ2BGvWOT8oWQa"
                        "XnSGEPJczC7cCQ=="}));

TEST(Cipher, RestoresAWholeSaveAndRefusesWhatIsNoCipherText) {
    const std::string save(300'000, 's');
    const std::string cipher = AES::Encrypt(save, Password, Salt, Vector);
    EXPECT_EQ(AES::Decrypt(cipher, Password, Salt, Vector), save);
    EXPECT_THROW(AES::Decrypt("<html>", Password, Salt, Vector), CipherError);
    // Forty Base64 characters hold 30 bytes, which is no whole number of 16-byte blocks.
    EXPECT_THROW(AES::Decrypt(cipher.substr(0, 40), Password, Salt, Vector), CipherError);
    EXPECT_THROW(AES::Encrypt(save, ""), CipherError);
    EXPECT_THROW(AES::Encrypt(save, Password, Salt, "short"), CipherError);
    EXPECT_THROW(AES::Encrypt(save, "", Salt, Vector), CipherError);
}

struct SettingsTest : testing::Test {
    // One for each test, since they run at the same time.
    std::string file = testing::TempDir() + "murmelvale-" +
                       testing::UnitTest::GetInstance()->current_test_info()->name() + ".ini";
    void SetUp() override { std::filesystem::remove(file); }
    void TearDown() override { Settings::Load(""); }
};

TEST_F(SettingsTest, AnInstallationKeepsItsOwnSecrets) {
    Settings::Load(file);
    const std::string cipher = AES::Encrypt("save", Password);
    const std::string salt = Settings::GetSecret("CipherSalt", 8);
    EXPECT_EQ(salt.size(), 8u);
    Settings::Load(file);
    // If the second Load led to a new salt, this text could not be read any more.
    EXPECT_EQ(AES::Decrypt(cipher, Password), "save");
    EXPECT_EQ(Settings::Get("CipherSalt"), salt);
    EXPECT_EQ(Settings::Get("TimeService"), "");
}

TEST_F(SettingsTest, SecretsStayTheSameWhileTheirFileCanNotBeWritten) {
    // SetUp removed the file, so the folder in this path does not exist and the secrets can be
    // kept in memory alone.
    Settings::Load(file + "/no-such-folder/settings.txt");
    const std::string cipher = AES::Encrypt("save", Password);
    EXPECT_EQ(AES::Decrypt(cipher, Password), "save");
}

TEST_F(SettingsTest, ASecretGetsALineOfItsOwnInAFileThatOnlyItsOwnerReads) {
    using std::filesystem::perms;
    // No line break ends this line, so a secret that was merely appended would run into the
    // address.
    std::ofstream(file) << "database = https://play.example/graphql";
    std::filesystem::permissions(file, perms::owner_read | perms::owner_write | perms::others_read);
    Settings::Load(file);
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);

    const std::string secret = Settings::GetSecret("account.secret", 43);
    Settings::Load(file);
    EXPECT_EQ(Settings::Get("database"), "https://play.example/graphql");
    EXPECT_EQ(Settings::Get("account.secret"), secret);

    // A file that GetSecret creates must get the narrow rights too, not just one that Load finds.
    std::filesystem::remove(file);
    Settings::GetSecret("another", 8);
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
}
}  // namespace
