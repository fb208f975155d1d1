#pragma once
// Names of the events for purchases, consent, the installation, push tokens and permissions.
namespace TrackerEvents {
constexpr const char *WqInAppPurchase = "wq_in_app_purchase", *WqUmpFirstOpen = "wq_ump_first_open", *WqUmpUpdate = "wq_ump_update",
                     *WqUmpError = "wq_ump_error", *WqInstallReferrer = "wq_install_referrer", *WqPushTokenNew = "wq_push_token_new",
                     *WqPushTokenUpdate = "wq_push_token_update", *WqRequestPermission = "wq_request_permission";
}
