#pragma once

#include <atomic>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <variant>

#include <jni.h>

// The app's managed side as the bridge reaches it.
// Only for threads that came from there: the machine finds the app's classes on no other.
class ManagedSide {
public:
    static ManagedSide& get();

    void setJavaVM(JavaVM* vm);
    JNIEnv* getJNIEnv(); // Attaches the calling thread for good; null before the start.
    void initLocalDataManager();
    jobject localDataManager() const { return m_localDataManager; } // Null when its class is missing.

private:
    ManagedSide() = default;

    std::atomic<JavaVM*> m_javaVM = nullptr;
    jobject m_localDataManager = nullptr; // A global reference; set once at the start.
};

// Describes a pending managed exception in the log and clears it. True when there was one.
bool clearManagedException(JNIEnv* environment);

using ManagedValue = std::variant<bool, int32_t, int64_t, double, std::string>;

// One managed method. Kept as a static of the operation that calls it, as its id is looked up only once.
class ManagedMethod {
public:
    constexpr ManagedMethod(const char* classPath, const char* name, const char* signature)
        : m_classPath(classPath)
        , m_name(name)
        , m_signature(signature)
    {
    }

    // Nothing when the class or method is missing or has thrown. A method without a result answers false.
    std::optional<ManagedValue> call(std::initializer_list<ManagedValue> arguments);

    template <class Type> Type ask(std::initializer_list<ManagedValue> arguments, Type fallback = {})
    {
        const auto answer = call(arguments);
        return answer ? std::get<Type>(*answer) : fallback;
    }

private:
    bool isInstanceMethod() const;
    bool find(JNIEnv* environment, jclass owner);
    ManagedValue invoke(JNIEnv* environment, jclass owner, const jvalue* arguments) const;

    const char* m_classPath;
    const char* m_name;
    const char* m_signature;
    std::atomic<jmethodID> m_id = nullptr;
};

constexpr const char* kLocalDataManager = "com/kavrel/manager/LocalDataManager"; // The one with instance methods.
constexpr const char* kLocalFileManager = "com/kavrel/manager/LocalFileManager";
constexpr const char* kDDNAManager = "com/kavrel/manager/DDNAManager";
constexpr const char* kAdManager = "com/kavrel/manager/AdManager";
constexpr const char* kCognitoManager = "com/kavrel/manager/CognitoManager";
constexpr const char* kHostActivity = "com/kavrel/manager/HostActivity";
