using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// The base of buttons. It reacts to the pointer at once, and ignores further presses until its action has ended or
/// failed.
/// </summary>
public abstract class Pressable : UiNode, IHoverable, IPressable, IClickable
{
    /// <summary>Layout units that it grows under the pointer, and shrinks when pressed.</summary>
    const float Growth = 7, Shrinkage = 10;

    /// <summary>Seconds of press animation before the action runs.</summary>
    const float Click = .08f;

    readonly PlayAudioOnUiButtonClick sound;
    double changedAt;
    bool isHovered, isPressed;

    protected Pressable()
    {
        BlocksPointer = true;
        sound = Add(new PlayAudioOnUiButtonClick(this, "click"));
    }

    /// <summary>Whether its owner allows pressing it; being busy is another matter.</summary>
    public bool IsAvailable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tint = value ? Tint.None : Tint.Grey;
            React();
        }
    } = true;

    /// <summary>Called when it is pressed although it isn't available: the place to say why.</summary>
    public Action? Refused { get; set; }

    /// <summary>Heard when it is pressed; empty for silence.</summary>
    public string Sound { get => sound.AudioAsset; set => sound.AudioAsset = value; }

    /// <summary>Raised at once by each press that is accepted, before its action.</summary>
    public event Action? Clicked;

    /// <summary>Plays in place of the usual short dip.</summary>
    public Func<Task>? ClickAnimation { get; init; }

    /// <summary>Off, the action starts in the same frame as the animation.</summary>
    public bool ShouldAwaitAnimationBeforeExecuting { get; init; } = true;

    internal bool IsHarmless => EnabledComponents<IHarmlessPress>().Length > 0;

    /// <summary>When it came up, or began to mean something else: in seconds since the start.</summary>
    internal double NewSince => Math.Max(changedAt, FindAbove<View>()?.OpenedAt ?? 0);

    /// <summary>Whether its action is still running.</summary>
    public bool IsBusy { get; private set; }

    protected ButtonState State =>
        isPressed ? ButtonState.Pressed : isHovered && IsAvailable ? ButtonState.Hovered : ButtonState.Normal;

    public void OnPointerEnter()
    {
        isHovered = true;
        React();
    }

    public void OnPointerExit()
    {
        isHovered = false;
        React();
    }

    public virtual void OnPress(PointerEvent pointer)
    {
        isPressed = true;
        React();
        foreach (var handler in EnabledComponents<IPressable>()) handler.OnPress(pointer);
    }

    public virtual void OnRelease(PointerEvent pointer)
    {
        isPressed = false;
        React();
        foreach (var handler in EnabledComponents<IPressable>()) handler.OnRelease(pointer);
    }

    public virtual void OnClick(PointerEvent pointer) => Guard.InBackground(PressAsync);

    /// <summary>Presses it like a click; completes when the action has ended.</summary>
    public async Task PressAsync()
    {
        if (IsBusy || IsRefused()) return;
        IsBusy = true;
        var meant = this.CurrentEntry();
        if (Clicked is { } clicked) Guard.Run(clicked);
        var animation = Task.CompletedTask;
        try
        {
            animation = PlayClickAnimationAsync();
            await Task.WhenAny(animation, Get<UiPointer>().NextPress);
            foreach (var confirmation in EnabledComponents<IPressConfirmation>())
                if (!await confirmation.ConfirmAsync()) return;
            // Meanwhile it may have gone, or a list that was filled anew may have put something else here.
            if (IsEnabled && Equals(meant, this.CurrentEntry())) await RunAsync();
        }
        finally
        {
            await Task.WhenAny(animation); // If the next press has cut that short, it may be a double click's second.
            IsBusy = false;
        }
    }

    protected abstract Task RunAsync();

    /// <summary>Call when it means something else from now on, such as another price.</summary>
    protected void BeNew() => changedAt = Get<GameLoop>().Now;

    Task PlayClickAnimationAsync()
    {
        if (ShouldAwaitAnimationBeforeExecuting)
            return ClickAnimation?.Invoke() ?? Stage.Loop.Delay(Click, UntilDestroyed);
        if (ClickAnimation is not null) InBackground(ClickAnimation);
        return Task.CompletedTask;
    }

    T[] EnabledComponents<T>() => [.. Components.Where(component => component.IsEnabled).OfType<T>()];

    bool IsRefused()
    {
        if (IsAvailable) return false;
        Stage.Tools.Find<IAudioService>()?.Play("blocked");
        Tween.PunchPosition(this, new(9, 0, 0), .3f);
        Refused?.Invoke();
        return true;
    }

    void React()
    {
        Repaint();
        if (!IsEnabled) return;
        var state = State;
        var growth = state switch { ButtonState.Hovered => Growth, ButtonState.Pressed => -Shrinkage, _ => 0 };
        var size = 1 + growth / MathF.Max(100, MathF.Max(Size.X, Size.Y));
        if (state == ButtonState.Pressed) Tween.Scale(this, size, .06f);
        else Tween.Scale(this, size, .3f, Ease.OutBack);
    }
}
