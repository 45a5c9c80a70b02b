#pragma once

// What the welcome scene does at its next start; stored on the device.
enum LoginState { loginStateNone = 0, loginStateGuest = 1, loginStateFacebook = 2 };
