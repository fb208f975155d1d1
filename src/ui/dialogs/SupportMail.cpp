#include "ui/dialogs/SupportMail.h"

#include "data/tables/Const.h"
#include "data/tables/ConstStr.h"
#include "engine/platform/Device.h"
#include "engine/text/FillText.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"

std::string BuildTag() { return FillText(Const::VersionAdd, AppVersion); }

static std::string Address() { return Mgr::remoteMgr()->GetStringValue(eRC_KEY::MAIL_URL); }
bool HasSupportMail() { return !Address().empty(); }

void WriteToSupport() {
    if (HasSupportMail()) Device::OpenLink(FillText(ConstStr::MailUrl, Address(), BuildTag()));
}
