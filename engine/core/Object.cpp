#include "core/Object.h"

#include "core/Log.h"
#include "core/Ref.h"

namespace eng {

namespace {
// While an object dies it may still be held and let go again by its own destructor.
constexpr unsigned kDying = 1u << 30;
}  // namespace

struct ReleasePool::Stack {
    ReleasePool* inner = nullptr;
    std::vector<Object*> frame;
    ~Stack() { empty(frame); }
};

Object::~Object() {
    // Plain members and variables die with their one count, the others when they are released.
    check(m_count == 1 || m_count == kDying,
          "destroyed while a Ref holds it: a plain member cannot be shared");
    if (m_link) m_link->cut();
}

void Object::destroy() {
    m_count = kDying;
    if (m_link) m_link->cut();
    delete this;
}

void Object::autorelease() {
    auto& stack = ReleasePool::stack();
    (stack.inner ? stack.inner->m_objects : stack.frame).push_back(this);
}

WeakLink* WeakLink::of(const Object* object) {
    if (!object || object->m_count >= kDying) return nullptr;
    if (!object->m_link) object->m_link = new WeakLink(const_cast<Object*>(object));
    ++object->m_link->m_count;
    return object->m_link;
}

void WeakLink::reportNoObject() {
    assertion("a delegate or target must be an object");
}

void WeakLink::cut() {
    m_object->m_link = nullptr;
    m_object = nullptr;
    release();
}

ReleasePool::Stack& ReleasePool::stack() {
    thread_local Stack stack;
    return stack;
}

ReleasePool::ReleasePool() : m_outer(stack().inner) {
    stack().inner = this;
}

ReleasePool::~ReleasePool() {
    empty(m_objects);
    stack().inner = m_outer;
}

void ReleasePool::releaseAfterFrame(Object* object) {
    stack().frame.push_back(object);
}

void ReleasePool::emptyFramePool() {
    empty(stack().frame);
}

void ReleasePool::empty(std::vector<Object*>& objects) {
    // Destructors may put further objects into the pool; the buffer is kept for the next frame.
    for (size_t i = 0; i < objects.size(); ++i) objects[i]->release();
    objects.clear();
}

}  // namespace eng
