package com.kavrel.manager;

import java.lang.reflect.Method;
import java.util.ArrayDeque;
import java.util.Arrays;
import java.util.Deque;
import java.util.HashMap;
import java.util.Map;
import java.util.concurrent.CompletableFuture;
import java.util.stream.Collectors;

/** Lets tests see what native code asked of the managed side, and decide what comes back. */
final class Probe {
    private static final int KEPT_CALLS = 1000;
    private static final Deque<String> CALLS = new ArrayDeque<>();
    private static final Map<String, Deque<String>> ANSWERS = new HashMap<>();
    private static final Deque<Runnable> HELD = new ArrayDeque<>();

    private Probe() {}

    /** Every recorded call since the last question, in order, such as {@code AdManager.showRV(lobby, true)}. */
    static synchronized String[] calls() {
        final String[] calls = CALLS.toArray(new String[0]);
        CALLS.clear();
        return calls;
    }

    /** Decides the next answer; several for the same thing are used one after the other. */
    static synchronized void next(String what, String answer) {
        ANSWERS.computeIfAbsent(what, key -> new ArrayDeque<>()).add(answer);
    }

    /** Calls a native entry point on the managed thread, waits for it and answers its result as text. */
    static String fire(String name, String[] arguments) {
        final CompletableFuture<String> result = new CompletableFuture<>();
        Answers.later(() -> {
            try {
                result.complete(invoke(name, arguments));
            } catch (Exception error) {
                result.completeExceptionally(error);
            }
        });
        return ManagedCall.answer("", result::get);
    }

    static boolean idle() {
        return Answers.areGiven();
    }

    /** Lets the held work go on. */
    static synchronized void release() {
        HELD.forEach(Answers::later);
        HELD.clear();
    }

    /** As on a device that has never had the app. */
    static void forgetAll() {
        Store.removeAll("");
    }

    static synchronized void record(String call, Object... arguments) {
        CALLS.add(call + Arrays.stream(arguments).map(String::valueOf).collect(Collectors.joining(", ", "(", ")")));
        if (CALLS.size() > KEPT_CALLS)
            CALLS.remove();
    }

    static synchronized String decided(String what, String otherwise) {
        final Deque<String> answers = ANSWERS.get(what);
        return answers == null || answers.isEmpty() ? otherwise : answers.remove();
    }

    static synchronized void hold(Runnable work) {
        HELD.add(work);
    }

    private static String invoke(String name, String[] arguments) throws Exception {
        for (final Method method : NativeLinkManager.class.getDeclaredMethods()) {
            if (!method.getName().equals(name))
                continue;
            final Class<?>[] types = method.getParameterTypes();
            final Object[] values = new Object[types.length];
            for (int i = 0; i < types.length; ++i)
                values[i] = convert(arguments[i], types[i]);
            return String.valueOf(method.invoke(null, values));
        }
        throw new NoSuchMethodException(name);
    }

    private static Object convert(String text, Class<?> type) {
        if (type == int.class)
            return Integer.valueOf(text);
        return type == long.class ? (Object) Long.valueOf(text) : text;
    }
}
