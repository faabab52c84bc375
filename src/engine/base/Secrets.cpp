#include "engine/base/Secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

#include "engine/base/Codecs.h"

namespace engine {

std::string MakeSecret() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random bytes to be had");
    return ToHex({reinterpret_cast<const char*>(bytes), sizeof bytes});
}

std::string HashPassword(std::string_view password, std::string_view salt) {
    // Few, because the game's passwords are random secrets, not words that people think of.
    constexpr int Rounds = 4096;
    unsigned char hash[32];
    if (!PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()),
                           static_cast<int>(salt.size()), Rounds, EVP_sha256(), sizeof hash,
                           hash)) {
        throw std::runtime_error("a password cannot be hashed");
    }
    return ToHex({reinterpret_cast<const char*>(hash), sizeof hash});
}

bool IsSameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace engine
