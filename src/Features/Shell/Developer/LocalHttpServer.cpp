/*
 * Serves HTTP or HTTPS on the loopback address and passes each request to a single handler
 * function. Open binds a port and starts the listening thread; each request then goes through Read
 * to the handler, and SetBody sends the reply whole or only in part. Close joins the thread and
 * drops the server, so _server is set exactly while the server is open. Neither method takes a
 * lock, so calls to them must not overlap.
 */
#include "Features/Shell/Developer/LocalHttpServer.h"

#include <httplib.h>

namespace Tilvane {

namespace {

constexpr const char* Host = "127.0.0.1";

LocalHttpServer::Request Read(const httplib::Request& received) {
  LocalHttpServer::Request request{.method = received.method, .path = received.path, .body = received.body};
  // Taken from the raw target, so escapes such as %20 remain in the query, whereas httplib has
  // already decoded the path.
  if (const auto mark = received.target.find('?'); mark != std::string::npos) {
    request.query = received.target.substr(mark + 1);
  }
  for (const auto& [name, value] : received.headers) {
    std::string lowerName = name;
    for (char& c : lowerName) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    // If a header occurs more than once, the value read last replaces the others.
    request.headers[lowerName] = value;
  }
  return request;
}

void SetBody(httplib::Response& response, const LocalHttpServer::Reply& reply) {
  using enum LocalHttpServer::Transfer;
  if (reply.transfer == Whole) return response.set_content(reply.body, reply.contentType);
  // Called again and again until it returns false or the server closes.
  const auto send = [reply](std::size_t sent, std::size_t, httplib::DataSink& sink) {
    // Of 100 announced bytes, the first call sends 50 and later calls send none. BreaksOff then
    // ends the transfer, while Stalls keeps it open until the client leaves or the server closes.
    // The body needs two bytes or more, since the next phase starts only once something has been
    // sent.
    if (sent == 0) return sink.write(reply.body.data(), reply.body.size() / 2);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    return reply.transfer == Stalls && sink.is_writable();
  };
  // The provider runs after the handler has returned, which is why it holds its own copy of the
  // reply.
  response.set_content_provider(reply.body.size(), reply.contentType, send);
}

std::unique_ptr<httplib::Server> NewSelfSignedServer() {
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  const std::unique_ptr<X509, decltype(&X509_free)> owned(X509_new(), X509_free);
  X509* const certificate = owned.get();
  X509_NAME* const name = X509_get_subject_name(certificate);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(Host), -1, -1,
                             0);
  // Issuer and subject are the same, and the certificate is signed with its own key, so a client
  // that verifies the chain has to be told to accept it.
  X509_set_issuer_name(certificate, name);
  X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
  // Valid for 3600 seconds, one hour from now. Each Open makes a new certificate, so reopening
  // starts the hour again.
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key.get());
  // Signed last, because the signature covers the fields set above.
  X509_sign(certificate, key.get(), EVP_sha256());
  return std::make_unique<httplib::SSLServer>(certificate, key.get());
}

}  // namespace

LocalHttpServer::LocalHttpServer(std::function<Reply(const Request&)> handler, Security security)
    : _handler(std::move(handler)), _security(security) {
  Open();
}

// Destroying a thread that has not been joined would terminate the program.
LocalHttpServer::~LocalHttpServer() { Close(); }

std::string LocalHttpServer::Url() const {
  return std::string(_security == Security::None ? "http://" : "https://") + Host + ":" +
         std::to_string(_port);
}

void LocalHttpServer::Open() {
  if (_server) return;
  auto server = _security == Security::None ? std::make_unique<httplib::Server>() : NewSelfSignedServer();
  const httplib::Server::Handler answer = [this](const httplib::Request& request,
                                                 httplib::Response& response) {
    const Reply reply = _handler(Read(request));
    response.status = reply.status;
    for (const auto& [name, value] : reply.headers) response.set_header(name, value);
    SetBody(response, reply);
  };
  server->Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer).Patch(".*", answer);
  server->set_keep_alive_max_count(1);  // Close would wait seconds for an idle connection
  server->set_tcp_nodelay(true);
  // Not httplib's SO_REUSEPORT, with which two test programs could get the same port.
  server->set_socket_options([](socket_t socket) {
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  // The first Open takes any free port and remembers it. Later ones ask for the same port, so URLs
  // that were given out before stay valid.
  const bool isBound =
      _port == 0 ? (_port = server->bind_to_any_port(Host)) > 0 : server->bind_to_port(Host, _port);
  if (!isBound) throw std::runtime_error("The local server gets no port.");
  // Stored only after binding, so a failed Open leaves the server closed and can be tried again.
  _server = std::move(server);
  _listening = std::thread([this] { _server->listen_after_bind(); });
  while (!_server->is_running()) std::this_thread::yield();  // or else an early stop would be lost
}

void LocalHttpServer::Close() {
  if (!_server) return;
  _server->stop();
  // Waits for running handlers too, so a handler that called Close would wait for itself.
  _listening.join();
  _server.reset();
}

}  // namespace Tilvane
