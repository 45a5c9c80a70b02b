package com.kavrel.manager;

import java.io.IOException;
import java.io.InputStream;
import java.nio.file.Files;
import java.nio.file.InvalidPathException;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.List;
import java.util.zip.ZipEntry;
import java.util.zip.ZipFile;

/** Knows the files folder and unpacks what was downloaded. */
final class LocalFileManager {
    private LocalFileManager() {}

    static String GetFilesPath() {
        Probe.record("LocalFileManager.GetFilesPath");
        return AppFolder.FILES.toString();
    }

    static String FullPathToFile(String name) {
        return AppFolder.FILES + "/" + name;
    }

    static void UnZipFile(String zip, String destination, int index) {
        Probe.record("LocalFileManager.UnZipFile", zip, destination, index);
        final String decided = Probe.decided("unzip", "go");
        final Runnable work = () -> unpack(Path.of(zip), Path.of(destination), index, decided.equals("broken"));
        if (decided.equals("hold"))
            Probe.hold(work);
        else
            Answers.later(work);
    }

    private static void unpack(Path zip, Path destination, int index, boolean isBroken) {
        String reason = isBroken ? "broken zip" : "";
        try (ZipFile file = new ZipFile(zip.toFile())) {
            if (reason.isEmpty())
                unpack(file, destination.toAbsolutePath().normalize());
        } catch (IOException | RuntimeException error) {
            reason = error.toString();
        }
        ManagedCall.answer(false, () -> Files.deleteIfExists(zip));
        if (reason.isEmpty())
            NativeLinkManager.completeUnZip(index);
        else
            NativeLinkManager.fatalError("UnZipFile", index, reason, "Unable to unpack downloaded files.");
    }

    private static void unpack(ZipFile zip, Path destination) throws IOException {
        final List<? extends ZipEntry> entries = zip.stream().toList();
        for (final ZipEntry entry : entries)
            checkedPath(entry, destination); // All of them, before anything is written.
        Files.createDirectories(destination);
        for (final ZipEntry entry : entries) {
            final Path path = checkedPath(entry, destination);
            if (entry.isDirectory()) {
                Files.createDirectories(path);
                continue;
            }
            Files.createDirectories(path.getParent());
            try (InputStream content = zip.getInputStream(entry)) {
                Files.copy(content, path, StandardCopyOption.REPLACE_EXISTING);
            }
        }
    }

    private static Path checkedPath(ZipEntry entry, Path destination) throws InvalidPathException, IOException {
        final Path path = destination.resolve(entry.getName()).normalize();
        if (Path.of(entry.getName()).isAbsolute() || !path.startsWith(destination))
            throw new IOException("leaves its folder: " + entry.getName());
        return path;
    }
}
