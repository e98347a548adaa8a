using Kestrel.Tidewood.Engine.Audio;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Every <see cref="Pressable"/> has one for its <see cref="Pressable.Sound"/>.</summary>
public sealed class PlayAudioOnUiButtonClick(Pressable button, string key) : APlayAudioBehavior(key)
{
    protected override void OnEnabled() => button.Clicked += PlayAudio;

    protected override void OnDisabled() => button.Clicked -= PlayAudio;
}

public sealed class PlayAudioOnUiToggleValueChanged(Toggle toggle, string key) : APlayAudioBehavior(key)
{
    /// <summary>The sound plays only on a change to this value; on both if null.</summary>
    public bool? OnlyWhen { get; init; }

    protected override void OnEnabled() => toggle.ValueChanged += OnValueChanged;

    protected override void OnDisabled() => toggle.ValueChanged -= OnValueChanged;

    void OnValueChanged(bool isOn)
    {
        if (isOn == (OnlyWhen ?? isOn)) PlayAudio();
    }
}
