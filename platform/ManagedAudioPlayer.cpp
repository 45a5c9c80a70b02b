#include "platform/ManagedAudioPlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/LocalAudioManager.h"

namespace {
constexpr const char* kTag = "ManagedAudioPlayer";
constexpr double kFirstFadeStepSeconds = 0.1;
constexpr double kFadeStepSeconds = 0.01;
constexpr double kFadeTolerance = 0.005;
constexpr double kSilence = 0.01;
}

ManagedAudioPlayer::ManagedAudioPlayer(
    std::string lead, std::string main, std::string tail, double volume, bool loop, double masterFraction)
    : m_leadFile(std::move(lead))
    , m_mainFile(std::move(main))
    , m_tailFile(std::move(tail))
    , m_volume(volume)
    , m_requestedVolume(volume)
    , m_masterVolume(masterFraction)
    , m_loops(loop)
{
    if (!m_leadFile.empty())
        m_stage = stageLead;
    else if (!m_mainFile.empty())
        m_stage = stageMain;
    else if (!m_tailFile.empty())
        m_stage = stageTail;
}

ManagedAudioPlayer::~ManagedAudioPlayer()
{
    if (m_fadeToken)
        *m_fadeToken = false;
    if (m_audioId != -1)
        Audio::get().setFinishCallback(m_audioId, nullptr);
}

const std::string& ManagedAudioPlayer::getCurrentSoundFile() const
{
    static const std::string none;
    switch (m_stage) {
    case stageLead: return m_leadFile;
    case stageMain: return m_mainFile;
    case stageTail: return m_tailFile;
    case stageDone: return none;
    }
    return none;
}

void ManagedAudioPlayer::begin()
{
    if (m_audioId == -1 && !m_isStopped)
        play();
}

void ManagedAudioPlayer::play()
{
    Audio& audio = Audio::get();
    if (std::exchange(m_isPaused, false) && isInEngine()) { // A pause may also have come between two files.
        audio.resume(m_audioId);
        m_volume = m_requestedVolume;
        return applyVolume();
    }
    const std::string file = getCurrentSoundFile();
    m_audioId = audio.play(file, m_loops, static_cast<float>(getAdjustedVolume()));
    if (m_audioId == -1) {
        log(LogLevel::Error, kTag, "ManagedAudioPlayer: Unable to play sound for index: %u, file: %s", m_index,
            file.c_str());
        return dismiss();
    }
    m_isStopped = false;
    if (m_stage == stageLead)
        audio.preload(m_mainFile);
    audio.setFinishCallback(m_audioId, [index = m_index](int id, const std::string&) {
        post([=] {
            if (const auto player = LocalAudioManager::sharedInstance()->getPlayerForIndex(index))
                player->onFileEnded(id);
        });
    });
}

// A stop may have come first, and with it the next file.
void ManagedAudioPlayer::onFileEnded(int audioId)
{
    if (audioId == m_audioId && !m_isStopped)
        playNext();
    else
        log(LogLevel::Debug, kTag, "NOT dismissing sound %u, Already stopped manually.", m_index);
}

bool ManagedAudioPlayer::isInEngine() const { return Audio::get().state(m_audioId) != Audio::State::Other; }

void ManagedAudioPlayer::halt()
{
    if (!isInEngine())
        return;
    m_isStopped = true;
    m_isPaused = false;
    Audio::get().stop(m_audioId);
}

void ManagedAudioPlayer::stop()
{
    if (m_isStopped && !getCurrentSoundFile().empty())
        return;
    halt();
    m_isStopped = true; // Also when the first file has not begun.
    playNext();
}

void ManagedAudioPlayer::pause()
{
    Audio::get().pause(m_audioId);
    m_isPaused = true;
}

void ManagedAudioPlayer::resume()
{
    const bool isFadingToPause = m_pausesAfterFade && m_fadeToken && m_fadeToken->exchange(false);
    if (m_isPaused)
        return play();
    if (!isFadingToPause)
        return;
    m_volume = m_requestedVolume;
    applyVolume();
}

void ManagedAudioPlayer::playStage(PlayerStage stage)
{
    halt();
    m_stage = stage;
    m_loops = m_loops && stage != stageTail;
    play();
}

void ManagedAudioPlayer::playNext()
{
    const bool hasMainToCome = m_stage == stageLead && !m_isStopped && !m_mainFile.empty();
    if (hasMainToCome)
        playStage(stageMain);
    else if (m_stage < stageTail && !m_tailFile.empty())
        playStage(stageTail);
    else
        dismiss();
}

void ManagedAudioPlayer::dismiss()
{
    m_stage = stageDone;
    m_isStopped = true;
    halt();
    LocalAudioManager::sharedInstance()->removePlayerWithIndex(m_index);
}

// Squared, so that equal steps of the setting sound alike.
double ManagedAudioPlayer::getAdjustedVolume() const
{
    return m_isMuted ? 0 : m_volume * m_masterVolume * m_masterVolume;
}

void ManagedAudioPlayer::applyVolume()
{
    if (m_audioId != -1)
        Audio::get().setVolume(m_audioId, static_cast<float>(getAdjustedVolume()));
}

void ManagedAudioPlayer::setMasterVolume(double fraction)
{
    m_masterVolume = fraction;
    applyVolume();
}

void ManagedAudioPlayer::mute()
{
    m_isMuted = true;
    applyVolume();
}

void ManagedAudioPlayer::unMute()
{
    m_isMuted = false;
    applyVolume();
}

void ManagedAudioPlayer::duckVolume(double factor)
{
    if (Audio::get().state(m_audioId) == Audio::State::Playing)
        Audio::get().setVolume(m_audioId, static_cast<float>(getAdjustedVolume() * factor));
}

void ManagedAudioPlayer::resetVolume() { applyVolume(); }

void ManagedAudioPlayer::fadeInToVolume(float target, float seconds)
{
    m_pausesAfterFade = false;
    if (seconds <= 0)
        log(LogLevel::Error, kTag, "Zero fade time");
    m_volume = 0;
    begin();
    startFade(0, target, seconds, "fadeInToVolume delete lifeline");
}

void ManagedAudioPlayer::fadeOutWithDuration(float seconds, bool pauseAfterwards)
{
    m_pausesAfterFade = pauseAfterwards;
    startFade(m_volume, 0, seconds, "fadeOutWithDuration delete lifeline on entry");
}

// Takes the place of a fade that is still going on.
void ManagedAudioPlayer::startFade(double from, double to, float seconds, const char* replacedMessage)
{
    if (m_fadeToken)
        *m_fadeToken = false;
    m_fadeToken = std::make_shared<std::atomic<bool>>(true);
    m_fadeStartNanoseconds = Clock::current()->steadyNanoseconds();
    m_fadeFrom = from;
    m_fadeTo = to;
    m_fadeSeconds = seconds;
    waitForFade(m_fadeToken, kFirstFadeStepSeconds, replacedMessage);
}

void ManagedAudioPlayer::waitForFade(const FadeToken& token, double seconds, const char* replacedMessage) const
{
    startThread("sound's fade", [=, index = m_index] {
        sleepFor(seconds);
        post([=] {
            const auto player = *token ? LocalAudioManager::sharedInstance()->getPlayerForIndex(index) : nullptr;
            if (player)
                player->doVolumeFade(token);
            else
                log(LogLevel::Debug, kTag, "%s", replacedMessage);
        });
    });
}

void ManagedAudioPlayer::doVolumeFade(const FadeToken& token)
{
    if (m_isStopped) {
        log(LogLevel::Debug, kTag, "Ending fade thread. (stop)");
        *token = false;
        return;
    }
    const double elapsed = static_cast<double>(Clock::current()->steadyNanoseconds() - m_fadeStartNanoseconds) / 1e9;
    const double progress = m_fadeSeconds > 0 ? std::min(elapsed / m_fadeSeconds, 1.0) : 1.0;
    m_volume = m_fadeFrom + progress * (m_fadeTo - m_fadeFrom);
    applyVolume();
    if (std::abs(m_volume - m_fadeTo) < kFadeTolerance)
        endFade(token);
    else
        waitForFade(token, kFadeStepSeconds, "doVolumeFade delete lifeline on entry");
}

void ManagedAudioPlayer::endFade(const FadeToken& token)
{
    m_volume = m_fadeTo;
    *token = false;
    if (m_fadeTo >= kSilence)
        return;
    if (m_pausesAfterFade) {
        log(LogLevel::Debug, kTag, "Ending fade thread (pause) %u", m_index);
        pause();
    } else {
        log(LogLevel::Debug, kTag, "Ending fade thread (playNext) %u", m_index);
        stop(); // Not just the next file: after a lead that would be the main part, unheard and maybe without end.
    }
}
