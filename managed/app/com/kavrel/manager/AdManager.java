package com.kavrel.manager;

/** Shows rewarded videos. On the desktop they end at once. */
final class AdManager {
    private AdManager() {}

    static void useAdSource(String source) {
        Probe.record("AdManager.useAdSource", source);
    }

    /** Answers whether a video will be shown; its end is told by showRVOutro. */
    static boolean showRV(String placement, boolean hasPaid) {
        Probe.record("AdManager.showRV", placement, hasPaid);
        final boolean isShown = Boolean.parseBoolean(Probe.decided("video", "true"));
        if (isShown)
            Answers.later(() -> NativeLinkManager.showRVOutro(placement));
        return isShown;
    }
}
