/*
 * Wires up the audio services and gives the UI templates their sounds. The installer registers the
 * speaker, settings, mixer and players, plus a view that hooks into the templates. When a template
 * creates an element, that view looks up the sound's name and attaches an audio component, which
 * receives the shared player.
 */
#include "Features/Common/Audio/AudioInstaller.h"

#include "Features/Common/Audio/AudioInitializer.h"
#include "Features/Common/Audio/AudioMixerController.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Audio/SoundComponents.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

namespace {

// Throws on an unknown name, so a typing error in a template shows up instead of leaving the
// element silent.
SfxPresetId SoundNamed(std::string_view name) {
  const auto sound = SfxPresetFrom(name);
  if (!sound) throw std::runtime_error("There is no sound " + std::string(name) + ".");
  return *sound;
}

// Whatever can be pressed clicks, unless its template says sound="None" or names another sound. Any element
// with an enterSound plays it when it appears.
class SoundAttribute : public IView {
 public:
  explicit SoundAttribute(ISfxPlayer& player) : _player(player) {}

  // The callbacks hold a plain pointer to this object, so it has to live as long as the templates
  // can call them.
  void AddTo(Engine::Templates& templates) const override {
    templates.ExtendElement("Button", std::bind_front(&SoundAttribute::AddSound<ButtonAudio>, this));
    templates.ExtendElement("Toggle", std::bind_front(&SoundAttribute::AddSound<ToggleAudio>, this));
    templates.ExtendElement("Switch", std::bind_front(&SoundAttribute::AddSound<ToggleAudio>, this));
    templates.AddAttribute("enterSound", std::bind_front(&SoundAttribute::AddEnterSound, this));
  }

 private:
  template <class Audio>
  void AddSound(Engine::SceneObject& object, const Engine::Attributes& attributes) const {
    // Without a sound attribute the name is UIClick. "None" is checked before the lookup, so it
    // adds no component.
    const std::string_view name = attributes.Text("sound", "UIClick");
    if (name != "None") object.Add<Audio>(_player, SoundNamed(name));
  }

  void AddEnterSound(Engine::SceneObject& object, const Engine::Attributes& attributes) const {
    const std::string_view name = attributes.Text("enterSound");
    // "yes" leaves the choice of the sound to StateEnterAudio. Any other value has to name a
    // preset, and "None" has no special meaning here.
    name == "yes" ? object.Add<StateEnterAudio>(_player)
                  : object.Add<StateEnterAudio>(_player, SoundNamed(name));
  }

  ISfxPlayer& _player;
};

}  // namespace

void AudioInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Engine::Speaker>().As<Engine::Speaker, Engine::ISpeaker>();
  builder.Single<AudioSettings>().As<IAudioSettings>();
  builder.Single<AudioMixerController>();
  builder.Single<MusicPlayer>().As<IMusicPlayer>();
  // Needs a factory because the list of presets is passed in directly and doesn't come from the
  // container.
  builder
      .Single<SfxPlayer>([](Engine::Container& services) {
        return std::make_unique<SfxPlayer>(services.Get<Engine::ISpeaker>(), services.Get<Engine::Loop>(),
                                           services.Get<Velmora::ILogger>(), SfxPresets());
      })
      .As<ISfxPlayer>();
  builder.Single<AudioInitializer>().As<AudioInitializer, Velmora::IBootstrapInitialize>();
  // Registered as an IView, the type through which AddTo is called.
  builder.Single<SoundAttribute>().As<IView>();
  // Created eagerly: nothing depends on these two, and they must not miss a change.
  builder.OnBuilt([](Engine::Container& services) {
    services.Get<AudioMixerController>();
    services.Get<ISfxPlayer>();
  });
}

}  // namespace Tilvane
