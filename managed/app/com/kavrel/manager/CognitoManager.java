package com.kavrel.manager;

/** Lets native code check that it reaches the managed side. */
final class CognitoManager {
    private CognitoManager() {}

    static void HelloWorld() {
        Probe.record("CognitoManager.HelloWorld");
    }
}
