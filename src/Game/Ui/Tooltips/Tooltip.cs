using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>
/// Explains its object to a pointer that rests on it, and to whoever presses it for a while. What it says is made anew
/// each time; nothing says nothing.
/// </summary>
public sealed class Tooltip(Func<UiNode?> explain) : Component, IHoverable, IHoldable
{
    internal UiNode At => (UiNode)Object;

    internal UiNode? Explain() => explain();

    public void OnPointerEnter() => Service.Approach(this);

    public void OnPointerExit() => Service.Leave(this);

    public void OnHoldBegin(PointerEvent pointer) => Service.Show(this);

    public void OnHoldEnd() => Service.Leave(this);

    protected override void OnCreated() => At.BlocksPointer = true;

    protected override void OnDisabled() => Service.Leave(this);

    TooltipService Service => Get<TooltipService>();
}
