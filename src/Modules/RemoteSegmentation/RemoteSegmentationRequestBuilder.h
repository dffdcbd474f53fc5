/*
 * Turns a route, a content object and the caller's options into a signed HTTP request, either to
 * fetch the configuration or to ask whether it has changed. Both kinds pass through the same
 * private step, so they share one retry policy and one order of assembly. The settings and the
 * signing builder are held by reference and must outlive this object.
 */
#pragma once

#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Velmora {

struct RemoteSegmentationSettings {
  bool verbose = false;
  std::string configRoute = "api/configuration";
  std::string configurationChangeCheckRoute = "api/configuration-change/check";
  bool useOnlyDefaultConfig = false;       // never take a cached or fetched configuration
  bool disableConfigApplyOnFetch = false;  // whether applying is blocked at first
};

// Makes the signed requests of the fetch and of the change check.
class RemoteSegmentationRequestBuilder {
 public:
  RemoteSegmentationRequestBuilder(const RemoteSegmentationSettings& settings,
                                   const AuthorizedRequestBuilder& requestBuilder)
      : _settings(settings), _requestBuilder(requestBuilder) {}

  template <class TConfigParams>
  HttpRequest Build(const TConfigParams& configParams, const RequestOptions& configuration) const {
    return Post(_settings.configRoute, configParams, configuration);
  }
  HttpRequest BuildCheckRequest(const RequestOptions& configuration) const {
    return Post(_settings.configurationChangeCheckRoute, AuthorizedRequest{}, configuration);
  }

 private:
  template <class TContent>
  HttpRequest Post(const std::string& route, const TContent& content,
                   const RequestOptions& configuration) const {
    AuthorizedHttpRequestData<TContent> data;
    data.AddRoute(route).AddContent(content).AddRetryService(_retryService);
    // Applied after the route, the content and the retry policy, so the caller's options are the
    // last to touch the data before it is signed.
    configuration.ApplyTo(data);
    return _requestBuilder.Build(std::move(data));
  }

  const RemoteSegmentationSettings& _settings;
  const AuthorizedRequestBuilder& _requestBuilder;
  std::shared_ptr<IRequestRetryService> _retryService = RetryAfter({4000, 4000});
};

}  // namespace Velmora
