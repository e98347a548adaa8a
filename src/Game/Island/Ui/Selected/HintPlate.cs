using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>
/// A name and some advice in the lower left corner of the window, for as long as the player holds a building. No toast
/// covers the ground meanwhile.
/// </summary>
sealed class HintPlate : Panel
{
    public HintPlate(string nameKey, string hintKey)
    {
        Style = Plates.Dialog;
        (AlignX, AlignY) = (Align.Start, Align.End);
        MaxWidth = 640;
        Padding = new(36, 15);
        Lines.Add(new Localizer(nameKey) { Style = TextStyles.Heading });
        Lines.Add(new Localizer(hintKey) { Style = TextStyles.Soft });
        Children = [Lines];
        Add(new PauseInGameNotificationOnEnable());
        Add(new OffScreenIndicatorEdgeRectsRegisterer(this));
    }

    public Column Lines { get; } = new() { Spacing = 6 };

    /// <summary>No arrow shows a free place that lies half under it.</summary>
    protected override void OnEnabled() => UntilOff(Get<IHud>().AddPanels(this));
}
