/*
 * Feeds a file to OpenSSL's SHA-256 in pieces of 64 KB, so large files need little memory, and
 * returns the digest as lower-case digits, which Downloads::Fetch compares with the catalog's
 * text.
 */
#include "engine/assets/FileHash.h"

#include <openssl/evp.h>

#include <fstream>

std::string HashOfFile(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> hash(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(hash.get(), EVP_sha256(), nullptr);
    std::vector<char> piece(64 * 1024);
    while (in.read(piece.data(), static_cast<std::streamsize>(piece.size())) || in.gcount() > 0)
        EVP_DigestUpdate(hash.get(), piece.data(), static_cast<std::size_t>(in.gcount()));
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(hash.get(), digest, &length);
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        // The high half comes first: a byte of 10 gives "0a".
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}
