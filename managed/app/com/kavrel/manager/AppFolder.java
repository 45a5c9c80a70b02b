package com.kavrel.manager;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.stream.Stream;

/** The app's private folder, given by the property "app.root". */
final class AppFolder {
    static final Path ROOT = Path.of(System.getProperty("app.root")).toAbsolutePath().normalize();
    static final Path FILES = ROOT.resolve("files");

    private AppFolder() {}

    /** Downloads that an earlier run left unfinished are dropped. */
    static void prepare() {
        try {
            Files.createDirectories(FILES);
            final Path downloads = Files.createDirectories(ROOT.resolve("download"));
            try (Stream<Path> leftovers = Files.list(downloads)) {
                for (final Path file : leftovers.toList())
                    Files.delete(file);
            }
        } catch (IOException error) {
            throw new UncheckedIOException(error);
        }
    }
}
