/*
 * Enciphers and deciphers through one function, Run, which fills in the installation's own salt or
 * vector where the caller gives none, checks the sizes, derives the key from password and salt,
 * and drives OpenSSL; a step that fails there ends in a CipherError. The public functions choose
 * the direction and, for texts, put Base64 around it. Both directions need the same password, salt
 * and vector, so what was enciphered with the installation's own values can be read only with
 * those.
 */
#include "framework/util/AES.h"

#include <openssl/evp.h>

#include "engine/data/Base64.h"
#include "framework/util/Settings.h"

namespace {
constexpr int KeySize = 32;
constexpr int BlockSize = 16;
// Part of the format, like the hash and the key size in Run: another count gives another key, and
// texts enciphered earlier can no longer be read.
constexpr int KeyRounds = 1000;
// OpenSSL takes lengths as int; 1 GiB and one more block still fit.
constexpr std::size_t LargestText = std::size_t{1} << 30;

std::string OwnSalt() {
    return Settings::GetSecret("CipherSalt", 8);
}
std::string OwnVector() {
    return Settings::GetSecret("CipherVector", BlockSize);
}

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// The numbers are those EVP_CipherInit_ex expects for its last argument.
enum Direction { Decipher = 0, Encipher = 1 };

std::string Run(Direction direction, std::string_view input, std::string_view password,
                std::string_view givenSalt, std::string_view givenVector) {
    const std::string salt = givenSalt.empty() ? OwnSalt() : std::string(givenSalt);
    const std::string vector = givenVector.empty() ? OwnVector() : std::string(givenVector);
    // OpenSSL gets a bare pointer and reads 16 bytes from it, so a shorter vector would be read
    // past its end.
    if (vector.size() != BlockSize) throw CipherError("The cipher's vector has a wrong length.");
    if (password.empty()) throw CipherError("The cipher has no password.");
    if (input.size() > LargestText) throw CipherError("The text is too long for the cipher.");

    unsigned char key[KeySize];
    const bool hasKey =
        PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                          static_cast<int>(salt.size()), KeyRounds, EVP_sha1(), KeySize, key) == 1;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(
        EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one spare block is enough: 20 bytes become 32, and 16 become
    // 32 as well.
    std::string output(input.size() + BlockSize, '\0');
    auto* const out = reinterpret_cast<unsigned char*>(output.data());
    int written = 0, rest = 0;
    // The chain stops at the first failure, so a null context is never used. Final writes behind
    // what Update wrote; when deciphering it also checks the padding, which is where a wrong key
    // usually shows.
    const bool done = hasKey && cipher &&
                      EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key,
                                        Bytes(vector), direction) &&
                      EVP_CipherUpdate(cipher.get(), out, &written, Bytes(input),
                                       static_cast<int>(input.size())) &&
                      EVP_CipherFinal_ex(cipher.get(), out + written, &rest);
    if (!done)
        throw CipherError(direction == Encipher ? "The text can not be enciphered."
                                                : "The text can not be deciphered.");
    output.resize(static_cast<std::size_t>(written + rest));
    return output;
}
}  // namespace

void AES::DrawOwnValues() {
    OwnSalt();
    OwnVector();
}

std::string AES::EncryptToBytes(std::string_view plain, std::string_view password,
                                std::string_view salt, std::string_view vector) {
    return Run(Encipher, plain, password, salt, vector);
}

std::string AES::Encrypt(std::string_view plain, std::string_view password, std::string_view salt,
                         std::string_view vector) {
    return Base64::Write(EncryptToBytes(plain, password, salt, vector));
}

std::string AES::DecryptBytes(std::string_view bytes, std::string_view password,
                              std::string_view salt, std::string_view vector) {
    return Run(Decipher, bytes, password, salt, vector);
}

std::string AES::Decrypt(std::string_view base64, std::string_view password, std::string_view salt,
                         std::string_view vector) {
    std::string repaired(base64);
    std::replace(repaired.begin(), repaired.end(), ' ', '+');
    const auto bytes = Base64::Read(repaired);
    if (!bytes) throw CipherError("The text is not Base64.");
    std::string plain = DecryptBytes(*bytes, password, salt, vector);
    // Cuts zero bytes off the end; if nothing else is there, npos + 1 wraps to 0 and the text
    // becomes empty. Data that may end in zeros needs DecryptBytes, which keeps them.
    plain.resize(plain.find_last_not_of('\0') + 1);
    return plain;
}
