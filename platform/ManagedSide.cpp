#include "platform/ManagedSide.h"

#include <cstring>
#include <vector>

#include "engine/Log.h"
#include "platform/ManagedText.h"

namespace {
constexpr const char* kTag = "PlatformLink";

jvalue toManaged(JNIEnv* environment, const ManagedValue& value)
{
    jvalue managed {};
    if (const auto* flag = std::get_if<bool>(&value))
        managed.z = *flag;
    else if (const auto* small = std::get_if<int32_t>(&value))
        managed.i = *small;
    else if (const auto* large = std::get_if<int64_t>(&value))
        managed.j = *large;
    else if (const auto* real = std::get_if<double>(&value))
        managed.d = *real;
    else
        managed.l = managedText(environment, std::get<std::string>(value));
    return managed;
}

// A desktop's machine takes a pointer to void, a phone's one to the environment.
template <class Environment> JNIEnv* attach(JavaVM* vm, jint (JavaVM::*call)(Environment**, void*))
{
    Environment* environment = nullptr;
    return (vm->*call)(&environment, nullptr) == JNI_OK ? static_cast<JNIEnv*>(environment) : nullptr;
}

// Frees every local reference made during one call: the engine's loop never returns to the machine, which would.
class LocalFrame {
public:
    explicit LocalFrame(JNIEnv* environment)
        : m_environment(environment)
    {
        m_environment->PushLocalFrame(32);
    }
    ~LocalFrame() { m_environment->PopLocalFrame(nullptr); }
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;

private:
    JNIEnv* m_environment;
};
}

ManagedSide& ManagedSide::get()
{
    static ManagedSide side;
    return side;
}

void ManagedSide::setJavaVM(JavaVM* vm) { m_javaVM = vm; }

JNIEnv* ManagedSide::getJNIEnv()
{
    JavaVM* vm = m_javaVM;
    return vm ? attach(vm, &JavaVM::AttachCurrentThread) : nullptr;
}

void ManagedSide::initLocalDataManager()
{
    log(LogLevel::Debug, kTag, "Initializing Data Manager");
    JNIEnv* environment = getJNIEnv();
    if (!environment)
        return;
    if (m_localDataManager)
        environment->DeleteGlobalRef(m_localDataManager);
    m_localDataManager = nullptr;

    const LocalFrame frame(environment);
    const jclass owner = environment->FindClass(kLocalDataManager);
    if (clearManagedException(environment) || !owner)
        return log(LogLevel::Error, kTag, "Failed to find LocalDataManager class");
    const jmethodID constructor = environment->GetMethodID(owner, "<init>", "()V");
    if (clearManagedException(environment) || !constructor)
        return log(LogLevel::Error, kTag, "Failed to find <init> method for LocalDataManager");
    const jobject object = environment->NewObject(owner, constructor);
    if (!clearManagedException(environment) && object)
        m_localDataManager = environment->NewGlobalRef(object);
}

bool clearManagedException(JNIEnv* environment)
{
    if (!environment->ExceptionCheck())
        return false;
    environment->ExceptionDescribe();
    environment->ExceptionClear();
    return true;
}

bool ManagedMethod::isInstanceMethod() const { return std::strcmp(m_classPath, kLocalDataManager) == 0; }

std::optional<ManagedValue> ManagedMethod::call(std::initializer_list<ManagedValue> arguments)
{
    JNIEnv* environment = ManagedSide::get().getJNIEnv();
    if (!environment)
        return {};
    const LocalFrame frame(environment);
    const jclass owner = environment->FindClass(m_classPath);
    if (clearManagedException(environment) || !owner) {
        log(LogLevel::Error, kTag, "Failed to find class: %s", m_classPath);
        return {};
    }
    if (!find(environment, owner) || (isInstanceMethod() && !ManagedSide::get().localDataManager()))
        return {};

    std::vector<jvalue> managed;
    for (const ManagedValue& argument : arguments)
        managed.push_back(toManaged(environment, argument));
    const ManagedValue answer = invoke(environment, owner, managed.data());
    if (clearManagedException(environment))
        return {};
    return answer;
}

// An id that was not found stays unknown, so that the next call tries again.
bool ManagedMethod::find(JNIEnv* environment, jclass owner)
{
    if (m_id)
        return true;
    const jmethodID id = isInstanceMethod() ? environment->GetMethodID(owner, m_name, m_signature)
                                            : environment->GetStaticMethodID(owner, m_name, m_signature);
    if (clearManagedException(environment) || !id) {
        log(LogLevel::Error, kTag, "Failed to find method: %s %s", m_name, m_signature);
        return false;
    }
    m_id = id;
    return true;
}

ManagedValue ManagedMethod::invoke(JNIEnv* environment, jclass owner, const jvalue* arguments) const
{
    const jobject object = isInstanceMethod() ? ManagedSide::get().localDataManager() : nullptr;
    switch (std::strchr(m_signature, ')')[1]) {
    case 'Z': return environment->CallStaticBooleanMethodA(owner, m_id, arguments) == JNI_TRUE;
    case 'J': return int64_t {environment->CallLongMethodA(object, m_id, arguments)};
    case 'D': return environment->CallDoubleMethodA(object, m_id, arguments);
    case 'L': {
        const jobject text = object ? environment->CallObjectMethodA(object, m_id, arguments)
                                    : environment->CallStaticObjectMethodA(owner, m_id, arguments);
        return environment->ExceptionCheck() ? std::string() : textFrom(environment, static_cast<jstring>(text));
    }
    default:
        if (object)
            environment->CallVoidMethodA(object, m_id, arguments);
        else
            environment->CallStaticVoidMethodA(owner, m_id, arguments);
        return false;
    }
}
