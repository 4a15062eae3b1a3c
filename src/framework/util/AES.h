// Enciphers texts that leave the device: the cloud save, exported saves, the support status.
// AES-256-CBC; the key is drawn from the password and a salt.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

class CipherError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Without a salt (8 characters) or a vector (16) the installation's own are taken. The cipher
// proves nothing about who wrote a text: whoever reads a deciphered one checks all of it first.
namespace AES {
// Draws the installation's own salt and vector, unless its settings have them already.
void DrawOwnValues();

std::string Encrypt(std::string_view plain, std::string_view password, std::string_view salt = {},
                    std::string_view vector = {});  // as Base64
std::string EncryptToBytes(std::string_view plain, std::string_view password,
                           std::string_view salt = {}, std::string_view vector = {});

// Fail with CipherError for damaged texts and wrong passwords. A Base64 text whose "+" signs became
// blanks on its way can still be read.
std::string Decrypt(std::string_view base64, std::string_view password, std::string_view salt = {},
                    std::string_view vector = {});
std::string DecryptBytes(std::string_view bytes, std::string_view password,
                         std::string_view salt = {}, std::string_view vector = {});
}  // namespace AES
