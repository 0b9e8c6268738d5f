/*
 * Turns a button's tag into a way to log in: a guest goes straight to the server page, the others
 * to a dialog or a network login.
 */
#include "scenes/login/selectserver/SelectLoginType.h"

void SelectLoginType::menuCallback(Object* sender) {
    switch (tagOf(sender)) {
        case kGuest:
            platformModel()->becomeGuest();
            return showPage(kPageServer);
        case kNamed:
            return openDialog(kPopupLogin);
        case kRegister:
            return openDialog(kPopupRegister);
        case kFacebook:
            return loginWithNetwork(kLoginFacebook);
        case kGoogle:
            return loginWithNetwork(kLoginGoogle);
    }
}
