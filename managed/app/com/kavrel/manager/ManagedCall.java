package com.kavrel.manager;

import java.util.concurrent.Callable;

/** Wraps what native code calls: nothing may be thrown at it. */
final class ManagedCall {
    private ManagedCall() {}

    static <T> T answer(T fallback, Callable<T> call) {
        try {
            return call.call();
        } catch (Exception | Error error) { // The latter: a class whose start failed, or no memory left.
            System.err.println("managed: " + error);
            return fallback;
        }
    }

    static void run(Runnable call) {
        answer(null, () -> {
            call.run();
            return null;
        });
    }
}
