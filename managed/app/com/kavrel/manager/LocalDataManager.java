package com.kavrel.manager;

/** Keeps values and the versions of downloaded files on the device, and starts the social sign-in. */
final class LocalDataManager {
    private static final String KEYS = "key.";
    private static final String VERSIONS = "version.";

    String GetAppVersion() {
        return System.getProperty("app.version", "1.0");
    }

    void saveLongForKey(long value, String key) {
        saveStringForKey(Long.toString(value), key);
    }

    void saveDoubleForKey(double value, String key) {
        saveStringForKey(Double.toString(value), key);
    }

    void saveStringForKey(String value, String key) {
        ManagedCall.run(() -> Store.put(KEYS + key, value));
    }

    long getLongForKey(String key) {
        return ManagedCall.answer(0L, () -> {
            final String value = Store.get(KEYS + key);
            return value.isEmpty() ? 0 : Long.parseLong(value);
        });
    }

    double getDoubleForKey(String key) {
        return ManagedCall.answer(0.0, () -> {
            final String value = Store.get(KEYS + key);
            return value.isEmpty() ? 0 : Double.parseDouble(value);
        });
    }

    String getStringForKey(String key) {
        return ManagedCall.answer("", () -> Store.get(KEYS + key));
    }

    String getVersionForFile(String file) {
        return ManagedCall.answer("", () -> Store.get(VERSIONS + file));
    }

    void setVersionForFile(String version, String file) {
        ManagedCall.run(() -> Store.put(VERSIONS + file, version));
    }

    void resetVersionData() {
        ManagedCall.run(() -> Store.removeAll(VERSIONS));
    }

    /** "fail", "never", or the player's id and access token with a space between. */
    void loginFacebook() {
        Probe.record("LocalDataManager.loginFacebook");
        final String answer = Probe.decided("signIn", System.getProperty("app.player", "fail"));
        if (answer.equals("never"))
            return;
        Answers.later(() -> {
            final String[] player = answer.split(" ");
            if (player.length != 2) {
                NativeLinkManager.failedFBLogin();
                return;
            }
            NativeLinkManager.setFBID(player[0], player[1]);
            NativeLinkManager.setFBLoginSuccess();
        });
    }
}
