package com.kavrel.manager;

/** Takes the game's analytics events. On the desktop they are only recorded. */
final class DDNAManager {
    private DDNAManager() {}

    static void analyticsPlayGame(String game, long wager, long win, long multiple, long balance) {
        Probe.record("DDNAManager.analyticsPlayGame", game, wager, win, multiple, balance);
    }

    static void analyticsPlayPoker(
        String game, long wager, long bet, long win, int hand, long balance, String player, int level, long xp) {
        Probe.record("DDNAManager.analyticsPlayPoker", game, wager, bet, win, hand, balance, player, level, xp);
    }

    static void analyticsLevelUp(int level) {
        Probe.record("DDNAManager.analyticsLevelUp", level);
    }

    static void analyticsUseItem(String source, String kind, String item, int count, long amount) {
        Probe.record("DDNAManager.analyticsUseItem", source, kind, item, count, amount);
    }

    static void analyticsSource(String source, long amount) {
        Probe.record("DDNAManager.analyticsSource", source, amount);
    }

    static void analyticsZIDSource(String source, long amount) {
        Probe.record("DDNAManager.analyticsZIDSource", source, amount);
    }

    static void analyticsZIDPurchase(String product, String type, long quantity, long price, long balance) {
        Probe.record("DDNAManager.analyticsZIDPurchase", product, type, quantity, price, balance);
    }

    static void analyticsUI(String element, String screen, String player, long credits, int level) {
        Probe.record("DDNAManager.analyticsUI", element, screen, player, credits, level);
    }
}
