package com.kavrel.manager;

/** The library's entry points for the managed side. */
final class NativeLinkManager {
    private NativeLinkManager() {}

    static native void initForAndroid(Object context);

    static native void fatalError(String where, int line, String message, String displayMessage);
    static native void logPlayerEvent(String type, String detail);

    static native void completeUnZip(int index);

    static native void setFBID(String id, String accessToken);
    static native void setFBLoginSuccess();
    static native void failedFBLogin();

    static native void purchasedProduct(String product, String transaction, String price);
    static native void failedPurchasedProduct(String reason);
    static native long getProductPrice(String product); // In cents.
    static native long getProductCoins(String product);
    static native String getProductTypeName(String product);
    static native int getProductIndex(String product); // -1 when unknown.

    static native void joiningVIP(String email);
    static native void showRVOutro(String placement);
    static native void rewardCoins(long coins, String source);
}
