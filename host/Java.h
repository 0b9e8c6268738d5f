#pragma once

#include <jni.h>

#include <string>

/// The folder of the running program, ending in "/".
std::string programFolder();

/// Starts the Java machine of this process, with the classes and libraries that lie beside the program. Null,
/// with a line on the error output, when it cannot start. With `publisherAccounts` the account plug-in is
/// there.
JNIEnv* startJava(bool publisherAccounts = false);
