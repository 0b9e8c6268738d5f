#pragma once

#include <string>

#include "model/Model.h"

/// Knows which resources are installed and where downloaded ones lie.
class VersionModel : public Model {
public:
    static VersionModel* sharedVersionModel();
    static void purgeVersionModel();

    /// Puts the folder for downloaded resources of this application version ahead of all others; its files
    /// come in place of the shipped ones.
    static void setStoragePath(const std::string& root);
    static const std::string& getStoragePath();
};
