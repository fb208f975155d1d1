#pragma once
// Copies the remote configuration into AppStatic, and corrects whole numbers that are too small.
namespace RemoteValues {
void Copy();
}
