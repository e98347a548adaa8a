using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>
/// For a dialog that needs an idle building: says why its button is grey. The line keeps its place when the building
/// becomes idle, so that the buttons don't move.
/// </summary>
sealed class BusyNotice : Localizer
{
    readonly Func<LocalizerParams?> findReason;

    /// <param name="findReason">Null when nothing is in the way any more.</param>
    public BusyNotice(Func<LocalizerParams?> findReason)
    {
        this.findReason = findReason;
        Style = TextStyles.Body with { Color = Palette.Lacking };
        Active = findReason() is not null;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<BuildingStateChangeEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        var reason = findReason();
        if (reason is not null) Shows = reason;
        Opacity = reason is null ? 0 : 1;
    }
}
