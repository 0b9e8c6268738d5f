#pragma once

#include "Java.h"
#include "files/Files.h"

/// The resources made of sample/, for the tests that need them.
class SampleResources {
public:
    SampleResources() : m_root(eng::Files::shared().getResourceRoot()) {
        eng::Files::shared().setResourceRoot(programFolder() + "resources/");
    }
    ~SampleResources() { eng::Files::shared().setResourceRoot(m_root); }
    SampleResources(const SampleResources&) = delete;
    SampleResources& operator=(const SampleResources&) = delete;

private:
    std::string m_root;
};
