package com.kavrel.loader;

import java.net.URL;
import java.net.URLClassLoader;
import java.nio.file.Path;
import java.util.List;

/**
 * Loads the app's classes, apart from the machine's class path: as on a device, native code finds them only below one
 * of the app's own frames.
 */
public final class AppLoader extends URLClassLoader {
    private AppLoader(URL classes) {
        super(new URL[] {classes}, ClassLoader.getPlatformClassLoader());
    }

    public static Class<?> load(String jar, String name) throws Exception {
        return new AppLoader(Path.of(jar).toUri().toURL()).loadClass(name);
    }

    /** Refuses the comma-separated names in the property "app.hide", to show how the game bears a missing class. */
    @Override
    protected Class<?> loadClass(String name, boolean resolve) throws ClassNotFoundException {
        if (List.of(System.getProperty("app.hide", "").split(",")).contains(name))
            throw new ClassNotFoundException(name);
        return super.loadClass(name, resolve);
    }
}
