using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>An on/off control. It ignores presses until its change handler has finished.</summary>
public abstract class Toggle : Pressable
{
    readonly PlayAudioOnUiToggleValueChanged onSound, offSound;
    bool isOn;

    protected Toggle()
    {
        Sound = "";
        onSound = Add(new PlayAudioOnUiToggleValueChanged(this, "toggle-on") { OnlyWhen = true });
        offSound = Add(new PlayAudioOnUiToggleValueChanged(this, "toggle-off") { OnlyWhen = false });
    }

    /// <summary>Raised with the new value by every change that isn't silent, before its action.</summary>
    public event Action<bool>? ValueChanged;

    /// <summary>Setting it notifies the listeners; <see cref="SetSilently"/> doesn't.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (value != isOn) Guard.InBackground(() => ChangeAsync(value));
        }
    }

    public Action<bool> Changed
    {
        set => ChangedAsync = on =>
        {
            value(on);
            return Task.CompletedTask;
        };
    }

    /// <summary>If it fails, the toggle goes back.</summary>
    public Func<bool, Task> ChangedAsync { get; set; } = _ => Task.CompletedTask;

    /// <summary>In a group, one is on at a time.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Remove(this);
            field = value;
            value?.Add(this);
            // Where one is always chosen, the new choice makes the sound.
            offSound.IsOn = value is not { AllowsNone: false };
        }
    }

    /// <summary>It is the choice of a group that must have one, so a press changes nothing.</summary>
    bool StaysOn => isOn && Group is { AllowsNone: false };

    public override void OnPress(PointerEvent pointer)
    {
        if (!StaysOn) base.OnPress(pointer);
    }

    public void SetSilently(bool on)
    {
        if (on == isOn) return;
        isOn = on;
        Repaint();
        ShowState();
    }

    /// <summary>Shows whether it is on.</summary>
    protected virtual void ShowState() { }

    protected void PlaySound(bool on) => (on ? onSound : offSound).PlayAudio();

    protected override Task RunAsync() => StaysOn ? Task.CompletedTask : ChangeAsync(!isOn);

    async Task ChangeAsync(bool on)
    {
        if (on) Group?.TurnOthersOff(this);
        SetSilently(on);
        ValueChanged?.Invoke(on);
        try
        {
            await ChangedAsync(on);
        }
        catch
        {
            SetSilently(!on);
            throw;
        }
    }
}
