using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>
/// Explains its object to a pointer that rests on it, pressed or not. What it says is made anew each time; nothing says
/// nothing.
/// </summary>
public sealed class TooltipController(Func<UiNode?> explain) : Component, IHoverable
{
    internal UiNode At => (UiNode)Object;

    /// <summary>The pointer is on its object, or on something within it.</summary>
    internal bool IsHovered { get; private set; }

    TooltipService Service => Get<TooltipService>();

    public void OnPointerEnter()
    {
        IsHovered = true;
        Service.Approach(this);
    }

    public void OnPointerExit()
    {
        IsHovered = false;
        Service.Leave(this);
    }

    internal UiNode? Explain() =>
        At.Components.OfType<KeyHint>().FirstOrDefault(hint => hint.IsOn) is { } key ? key.AddTo(explain()) : explain();

    protected override void OnCreated() => At.BlocksPointer = true;

    protected override void OnDisabled() => OnPointerExit();
}
