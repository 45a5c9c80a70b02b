package com.kavrel.manager;

import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.atomic.AtomicInteger;

/** The one thread on which the managed side works and calls back, in order. */
final class Answers {
    private static final AtomicInteger PENDING = new AtomicInteger();
    private static final ExecutorService THREAD = Executors.newSingleThreadExecutor(work -> {
        final Thread thread = new Thread(work, "answers");
        thread.setDaemon(true);
        return thread;
    });

    private Answers() {}

    static void later(Runnable answer) {
        PENDING.incrementAndGet();
        THREAD.execute(() -> {
            ManagedCall.run(answer);
            PENDING.decrementAndGet();
        });
    }

    static boolean areGiven() {
        return PENDING.get() == 0;
    }
}
