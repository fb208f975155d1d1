#pragma once
// Copies values of the remote configuration into AppStatic(), and corrects whole numbers that are out of range.
namespace RemoteValues {
void Copy();
}
