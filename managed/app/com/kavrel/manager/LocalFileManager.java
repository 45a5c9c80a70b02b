package com.kavrel.manager;

import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.nio.file.Files;
import java.nio.file.InvalidPathException;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.Comparator;
import java.util.List;
import java.util.stream.Stream;
import java.util.zip.CRC32;
import java.util.zip.CheckedInputStream;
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
        } catch (Exception | Error error) { // Whatever it is, somebody waits for an answer.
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
        for (final ZipEntry entry : entries) { // All of them, before anything is written.
            checkedPath(entry, destination);
            checkContent(zip, entry);
        }
        Files.createDirectories(destination);
        for (final ZipEntry entry : entries) {
            final Path path = checkedPath(entry, destination);
            if (entry.isDirectory()) {
                makeFolder(path, destination);
                continue;
            }
            makeFolder(path.getParent(), destination);
            if (Files.isDirectory(path))
                removeFolder(path);
            try (InputStream content = zip.getInputStream(entry)) {
                Files.copy(content, path, StandardCopyOption.REPLACE_EXISTING);
            }
        }
    }

    private static Path checkedPath(ZipEntry entry, Path destination) throws InvalidPathException, IOException {
        final Path path = destination.resolve(entry.getName()).normalize();
        if (Path.of(entry.getName()).isAbsolute() || !path.startsWith(destination) || path.equals(destination))
            throw new IOException("not inside its folder: " + entry.getName());
        return path;
    }

    /** The machine's own reader takes damaged bytes for good ones. */
    private static void checkContent(ZipFile zip, ZipEntry entry) throws IOException {
        final CRC32 checksum = new CRC32();
        final long size;
        try (InputStream content = new CheckedInputStream(zip.getInputStream(entry), checksum)) {
            size = content.transferTo(OutputStream.nullOutputStream());
        }
        if (size != entry.getSize() || checksum.getValue() != entry.getCrc())
            throw new IOException("damaged: " + entry.getName());
    }

    /** In place of files of an older version, too. */
    private static void makeFolder(Path folder, Path destination) throws IOException {
        for (Path path = folder; !path.equals(destination); path = path.getParent()) {
            if (Files.isRegularFile(path))
                Files.delete(path);
        }
        Files.createDirectories(folder);
    }

    private static void removeFolder(Path folder) throws IOException {
        try (Stream<Path> content = Files.walk(folder)) {
            for (final Path path : content.sorted(Comparator.reverseOrder()).toList())
                Files.delete(path);
        }
    }
}
