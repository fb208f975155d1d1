#pragma once
// Copies the remote configuration into AppStatic, and keeps each value within its limits.
namespace RemoteValues {
void Copy();
}
