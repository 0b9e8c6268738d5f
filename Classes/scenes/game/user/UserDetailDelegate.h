/*
 * Lets a UserDetail popup pass itself to an interested object.
 */
#pragma once

class UserDetail;

class UserDetailDelegate {
public:
    virtual ~UserDetailDelegate() = default;
    virtual void willShowVipView(UserDetail* detail) = 0;
};
