package com.kavrel.manager;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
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
            copyCertificates();
        } catch (IOException error) {
            throw new UncheckedIOException(error);
        }
    }

    /** The cloud's clients look for them below the files folder. */
    private static void copyCertificates() throws IOException {
        final String certificates = System.getProperty("app.certificates", "");
        if (certificates.isEmpty())
            return;
        final Path folder = Files.createDirectories(FILES.resolve("certs/aws"));
        Files.copy(Path.of(certificates), folder.resolve("cacert.pem"), StandardCopyOption.REPLACE_EXISTING);
    }
}
