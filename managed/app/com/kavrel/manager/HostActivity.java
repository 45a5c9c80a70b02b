package com.kavrel.manager;

import java.io.IOException;
import java.util.Locale;
import java.util.UUID;

/** The app's activity: loads the game's library, runs it, and does what needs the world outside the game. */
final class HostActivity {
    private HostActivity() {}

    /** Returns when the game has ended. */
    static void start() {
        AppFolder.prepare();
        System.loadLibrary("game");
        NativeLinkManager.initForAndroid(new HostActivity());
        run();
    }

    /** The engine's loop, on the thread that calls it. */
    private static native void run();

    static void openWebPage(String address) {
        Probe.record("HostActivity.openWebPage", address);
        browse(address);
    }

    static void shareFBLink(String address) {
        Probe.record("HostActivity.shareFBLink", address);
        browse(address);
    }

    static void PurchaseProductLink(String product) {
        Probe.record("HostActivity.PurchaseProductLink", product);
        final String answer = Probe.decided("purchase", "ok");
        if (!answer.equals("never"))
            Answers.later(() -> purchase(product, answer.equals("ok")));
    }

    private static void purchase(String product, boolean isPaid) {
        if (!isPaid) {
            NativeLinkManager.failedPurchasedProduct("The purchase was cancelled.");
        } else if (NativeLinkManager.getProductIndex(product) < 0) {
            NativeLinkManager.failedPurchasedProduct("Unknown product: " + product);
        } else {
            final long cents = NativeLinkManager.getProductPrice(product);
            final String price = String.format(Locale.ROOT, "$%d.%02d", cents / 100, cents % 100);
            NativeLinkManager.purchasedProduct(product, UUID.randomUUID().toString(), price);
        }
    }

    /** The player gives an e-mail address, or "never" does. */
    static void JoinVIP() {
        Probe.record("HostActivity.JoinVIP");
        final String email = Probe.decided("email", System.getProperty("app.email", "player@example.com"));
        if (!email.equals("never"))
            Answers.later(() -> NativeLinkManager.joiningVIP(email));
    }

    private static void browse(String address) {
        if (!Boolean.getBoolean("app.window") || !address.matches("https?://.*"))
            return;
        Answers.later(() -> {
            try {
                new ProcessBuilder("xdg-open", address).start();
            } catch (IOException error) {
                System.err.println("managed: no browser for " + address);
            }
        });
    }
}
