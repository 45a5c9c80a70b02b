package com.kavrel.manager;

import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.Properties;

/** Texts kept in one file, which is replaced as a whole: a killed process loses nothing that was stored. */
final class Store {
    private static final Path FILE = AppFolder.ROOT.resolve("store.properties");
    private static final Properties VALUES = read();

    private Store() {}

    /** Empty when nothing was stored. */
    static synchronized String get(String name) {
        return VALUES.getProperty(name, "");
    }

    static synchronized void put(String name, String value) {
        VALUES.setProperty(name, value);
        write();
    }

    static synchronized void removeAll(String prefix) {
        if (VALUES.keySet().removeIf(name -> ((String) name).startsWith(prefix)))
            write();
    }

    private static Properties read() {
        final Properties values = new Properties();
        if (!Files.exists(FILE))
            return values;
        try (InputStream file = Files.newInputStream(FILE)) {
            values.load(file);
        } catch (IllegalArgumentException error) {
            System.err.println("managed: keeping what is readable of " + FILE + ": " + error.getMessage());
        } catch (IOException error) {
            throw new UncheckedIOException(error);
        }
        return values;
    }

    private static void write() {
        final Path fresh = FILE.resolveSibling("store.new");
        try {
            try (OutputStream file = Files.newOutputStream(fresh)) {
                VALUES.store(file, null);
            }
            Files.move(fresh, FILE, StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException error) {
            throw new UncheckedIOException(error);
        }
    }
}
