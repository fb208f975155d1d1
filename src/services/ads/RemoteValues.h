#pragma once
// Copies what the remote configuration says into AppStatic, within the limits of each setting.
namespace RemoteValues {
void Copy();
}
