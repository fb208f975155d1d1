/*
 * Runs a small HTTP or HTTPS server on the loopback address and makes the certificates for it. A
 * listener thread accepts connections and gives each its own thread, which reads one request,
 * records it, asks the test's function for a reply, sends that and closes. The function runs on
 * those threads, perhaps on several at once, so what it shares with the test needs its own
 * protection. The recorded requests are guarded by a lock, and one atomic flag tells the threads
 * to end.
 */
#include "LocalServer.h"

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <signal.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

namespace {
std::string ToPem(const std::function<int(BIO*)>& write) {
    BIO* memory = BIO_new(BIO_s_mem());
    write(memory);
    char* text = nullptr;
    // The text belongs to the BIO, so it has to be copied before BIO_free().
    long length = BIO_get_mem_data(memory, &text);
    std::string pem(text, std::size_t(length));
    BIO_free(memory);
    return pem;
}
}  // namespace

OwnCertificate::OwnCertificate(const std::string& host) {
    EVP_PKEY* pair = EVP_EC_gen("P-256");
    X509* paper = X509_new();
    // Versions count from zero: 2 means X.509 v3, which the extensions below need.
    X509_set_version(paper, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(paper), 1);
    // Valid from a day ago to a day ahead, so small differences between clocks don't matter.
    X509_gmtime_adj(X509_getm_notBefore(paper), -86400);
    X509_gmtime_adj(X509_getm_notAfter(paper), 86400);
    X509_set_pubkey(paper, pair);
    X509_NAME* name = X509_get_subject_name(paper);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
    X509_set_issuer_name(paper, name);
    std::string hosts = (std::isdigit(static_cast<unsigned char>(host[0])) ? "IP:" : "DNS:") + host;
    for (auto [kind, value] : {std::pair<int, const char*>(NID_subject_alt_name, hosts.c_str()), {NID_basic_constraints, "critical,CA:TRUE"}}) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
        X509_add_ext(paper, extension, -1);
        // X509_add_ext() stored a copy, so this one is still ours to free.
        X509_EXTENSION_free(extension);
    }
    // Has to come after all the fields are set, because the signature covers them.
    X509_sign(paper, pair, EVP_sha256());
    certificate = ToPem([&](BIO* to) { return PEM_write_bio_X509(to, paper); });
    key = ToPem([&](BIO* to) { return PEM_write_bio_PrivateKey(to, pair, nullptr, nullptr, 0, nullptr, nullptr); });
    X509_free(paper);
    EVP_PKEY_free(pair);
}

LocalServer::LocalServer(std::function<Reply(const Request&)> answer, const std::string& certificate, const std::string& key)
    : answer_(std::move(answer)) {
    // Without a certificate secure_ stays null, which means plain http everywhere below.
    if (!certificate.empty()) {
        secure_ = SSL_CTX_new(TLS_server_method());
        BIO* paper = BIO_new_mem_buf(certificate.data(), int(certificate.size()));
        BIO* secret = BIO_new_mem_buf(key.data(), int(key.size()));
        X509* read = PEM_read_bio_X509(paper, nullptr, nullptr, nullptr);
        EVP_PKEY* pair = PEM_read_bio_PrivateKey(secret, nullptr, nullptr, nullptr);
        SSL_CTX_use_certificate(secure_, read);
        SSL_CTX_use_PrivateKey(secure_, pair);
        // The context holds its own references to the certificate and the key.
        X509_free(read);
        EVP_PKEY_free(pair);
        BIO_free(paper);
        BIO_free(secret);
    }
    socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // The port stays zero, so the system picks a free one, and getsockname() then tells which.
    // Servers can thus run side by side.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(socket_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(socket_, 128) != 0 ||
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("no local server");
    port_ = ntohs(address.sin_port);
    listener_ = std::thread([this] {
        while (!isEnding_) {
            pollfd waiting{socket_, POLLIN, 0};
            // Waits 20 milliseconds at most, so that the loop notices isEnding_. A bare accept()
            // would block until the next client came.
            if (poll(&waiting, 1, 20) > 0)
                if (int line = accept(socket_, nullptr, nullptr); line >= 0) connections_.emplace_back([this, line] { Serve(line); });
        }
    });
}

LocalServer::~LocalServer() {
    isEnding_ = true;
    // The listener goes first: it adds to connections_, which must not grow while the next line
    // walks through it.
    listener_.join();
    for (std::thread& line : connections_) line.join();
    close(socket_);
    SSL_CTX_free(secure_);
}

std::string LocalServer::Url(const std::string& path, const std::string& host) const {
    return fmt::format("{}://{}:{}{}", secure_ ? "https" : "http", host, port_, path);
}

std::vector<LocalServer::Request> LocalServer::Requests() const {
    // Connection threads may add requests at the same time, so the caller gets a copy made under
    // the lock.
    std::lock_guard guard(lock_);
    return requests_;
}

void LocalServer::Serve(int line) {
    // SSL_write() can't be given MSG_NOSIGNAL, so the signal is blocked for this thread. Otherwise
    // a client that hangs up early could end the whole test program.
    sigset_t brokenLine;
    sigemptyset(&brokenLine);
    sigaddset(&brokenLine, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenLine, nullptr);
    // A client that sends nothing for five seconds makes the read fail, so the destructor doesn't
    // wait for this thread forever.
    timeval patience{5, 0};
    setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    SSL* secure = secure_ ? SSL_new(secure_) : nullptr;
    if (secure) SSL_set_fd(secure, line);
    auto get = [&](char* into, int size) { return secure ? SSL_read(secure, into, size) : int(recv(line, into, std::size_t(size), 0)); };
    auto put = [&](std::string_view bytes) {
        // One call may send just a part of the bytes, so the rest is tried again until all are
        // sent, the line breaks or the server ends.
        while (!bytes.empty() && !isEnding_) {
            int sent = secure ? SSL_write(secure, bytes.data(), int(bytes.size())) : int(send(line, bytes.data(), bytes.size(), MSG_NOSIGNAL));
            if (sent <= 0) return;
            bytes.remove_prefix(std::size_t(sent));
        }
    };
    // A lambda, so that each early return still reaches the cleanup after talk().
    auto talk = [&] {
        if (secure && SSL_accept(secure) != 1) return;
        std::string heard;
        char some[4096];
        std::size_t end;
        // The blank line ends the headers, but the same read may already have brought the start of
        // the body.
        while ((end = heard.find("\r\n\r\n")) == heard.npos) {
            int got = get(some, sizeof some);
            if (got <= 0) return;
            heard.append(some, std::size_t(got));
        }
        Request request;
        std::istringstream head(heard.substr(0, end));
        head >> request.method >> request.path;
        std::string text;
        // Takes the rest of the request line, so that the loop starts at the first header.
        std::getline(head, text);
        while (std::getline(head, text)) {
            while (!text.empty() && text.back() == '\r') text.pop_back();
            std::size_t colon = text.find(':');
            std::string name = text.substr(0, colon);
            for (char& c : name) c = char(std::tolower(static_cast<unsigned char>(c)));
            // Skips the colon and the space: in "Host: x" the colon is at 4 and the value starts
            // at 6. A header without a value gives "".
            request.headers[name] = colon + 2 <= text.size() ? text.substr(colon + 2) : "";
        }
        request.body = heard.substr(end + 4);
        // No such header gives "", which counts as 0, so no more is read.
        std::size_t length = std::strtoul(request.Header("content-length").c_str(), nullptr, 10);
        while (request.body.size() < length) {
            int got = get(some, sizeof some);
            if (got <= 0) return;
            request.body.append(some, std::size_t(got));
        }
        {
            // Recorded before the answer is made, so a test can wait for a request that never gets
            // a reply.
            std::lock_guard guard(lock_);
            requests_.push_back(request);
        }
        Reply reply = answer_(request);
        while (reply.isSilent && !isEnding_) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        if (reply.isSilent) return;
        std::string answer = "HTTP/1.1 " + reply.status + "\r\nConnection: close\r\n";
        // Names the full size even if stopAfter cuts the body, which is how a client notices the
        // cut.
        if (reply.namesLength) answer += fmt::format("Content-Length: {}\r\n", reply.body.size());
        for (const std::string& header : reply.headers) answer += header + "\r\n";
        put(answer + "\r\n");
        if (request.method != "HEAD") put(std::string_view(reply.body).substr(0, reply.stopAfter));
        if (secure) SSL_shutdown(secure);
    };
    talk();
    SSL_free(secure);
    // Tells the client that the answer is complete while this side can still read.
    shutdown(line, SHUT_WR);
    // Read the rest of the request: closing the connection with unread bytes would destroy the part of the answer that is still on its way.
    char rest[4096];
    while (recv(line, rest, sizeof rest, MSG_DONTWAIT) > 0) {}
    close(line);
}
