#include "support/Managed.h"

#include <stdexcept>

#include <jni.h>

#include "desktop/JavaMachine.h"
#include "platform/ManagedText.h"

namespace {
// Calls a static method of the probe; frees every local reference made meanwhile.
class ProbeCall {
public:
    ProbeCall(const char* name, const char* signature)
        : environment(javaEnvironment())
    {
        environment->PushLocalFrame(64);
        probe = environment->FindClass("com/kavrel/manager/Probe");
        method = probe ? environment->GetStaticMethodID(probe, name, signature) : nullptr;
        if (!method)
            throw std::runtime_error(std::string("no probe method ") + name);
    }
    ~ProbeCall() { environment->PopLocalFrame(nullptr); }
    ProbeCall(const ProbeCall&) = delete;
    ProbeCall& operator=(const ProbeCall&) = delete;

    template <class... Arguments> void tell(Arguments... arguments) const
    {
        environment->CallStaticVoidMethod(probe, method, arguments...);
        if (environment->ExceptionCheck())
            throw std::runtime_error("the probe has thrown");
    }

    template <class... Arguments> jobject run(Arguments... arguments) const
    {
        const jobject result = environment->CallStaticObjectMethod(probe, method, arguments...);
        if (environment->ExceptionCheck())
            throw std::runtime_error("the probe has thrown");
        return result;
    }

    jstring managed(const std::string& text) const { return managedText(environment, text); }
    std::string native(jobject text) const { return textFrom(environment, static_cast<jstring>(text)); }

    JNIEnv* environment;
    jclass probe = nullptr;
    jmethodID method = nullptr;
};
}

std::vector<std::string> Managed::calls()
{
    const ProbeCall call("calls", "()[Ljava/lang/String;");
    const auto list = static_cast<jobjectArray>(call.run());
    std::vector<std::string> calls;
    for (jsize i = 0; i < call.environment->GetArrayLength(list); ++i) {
        const jobject text = call.environment->GetObjectArrayElement(list, i);
        calls.push_back(call.native(text));
        call.environment->DeleteLocalRef(text);
    }
    return calls;
}

void Managed::next(const std::string& what, const std::string& answer)
{
    const ProbeCall call("next", "(Ljava/lang/String;Ljava/lang/String;)V");
    call.tell(call.managed(what), call.managed(answer));
}

void Managed::release()
{
    const ProbeCall call("release", "()V");
    call.tell();
}

void Managed::forgetAll()
{
    const ProbeCall call("forgetAll", "()V");
    call.tell();
}

std::string Managed::fire(const std::string& name, const std::vector<std::string>& arguments)
{
    const ProbeCall call("fire", "(Ljava/lang/String;[Ljava/lang/String;)Ljava/lang/String;");
    const jclass text = call.environment->FindClass("java/lang/String");
    const jobjectArray list = call.environment->NewObjectArray(static_cast<jsize>(arguments.size()), text, nullptr);
    for (size_t i = 0; i < arguments.size(); ++i)
        call.environment->SetObjectArrayElement(list, static_cast<jsize>(i), call.managed(arguments[i]));
    return call.native(call.run(call.managed(name), list));
}
