#pragma once

#include <cstdint>
#include <vector>

namespace eng {

class WeakLink;

/// Base of everything that is shared by counting references. A new object belongs to its maker (count 1);
/// owners hold it through Ref, everybody else borrows a plain pointer. Counts are not atomic: an object
/// changes threads only through a locked queue. A plain variable or member of such a class cannot be shared:
/// a list that others may keep is a `Ref<Array> m_items = Array::create();`.
class Object {
public:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    /// A copy of the object, automatically released; null for kinds that cannot be copied.
    virtual Object* copy() const { return nullptr; }
    virtual bool isEqual(const Object* other) const { return this == other; }
    /// One step of time, in seconds, for objects that are stepped by a scheduler or an owner.
    virtual void update(float) {}

    void retain() { ++m_count; }
    void release() {
        if (--m_count == 0) destroy();
    }
    /// Hands the caller's reference to the innermost release pool of this thread.
    void autorelease();
    unsigned retainCount() const { return m_count; }

private:
    friend class WeakLink;
    void destroy();
    unsigned m_count = 1;
    mutable WeakLink* m_link = nullptr;
};

/// Objects that wait for their release. Pools nest per thread: opening one takes over `autorelease` until
/// its scope ends. Beneath them all lies the frame pool, which the main loop empties after each frame.
class ReleasePool {
public:
    ReleasePool();
    ~ReleasePool();
    ReleasePool(const ReleasePool&) = delete;
    ReleasePool& operator=(const ReleasePool&) = delete;

    /// Takes over one reference, even while inner pools are open.
    static void releaseAfterFrame(Object* object);
    static void emptyFramePool();

private:
    friend class Object;
    struct Stack;
    static Stack& stack();
    static void empty(std::vector<Object*>& objects);

    std::vector<Object*> m_objects;
    ReleasePool* m_outer;
};

}  // namespace eng
