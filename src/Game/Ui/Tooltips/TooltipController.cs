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

    TooltipService Service => Get<TooltipService>();

    public void OnPointerEnter() => Service.Approach(this);

    public void OnPointerExit() => Service.Leave(this);

    internal UiNode? Explain() =>
        At.Components.OfType<KeyHint>().FirstOrDefault() is { } key ? key.AddTo(explain()) : explain();

    protected override void OnCreated() => At.BlocksPointer = true;

    protected override void OnDisabled() => Service.Leave(this);
}
