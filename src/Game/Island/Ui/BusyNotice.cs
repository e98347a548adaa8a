using Kestrel.Tidewood.Engine.Entities;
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
    readonly Entity building;

    public BusyNotice(Entity building)
    {
        this.building = building;
        Style = TextStyles.Body with { Color = Palette.Lacking };
        Active = building.IsBuildingBusy;
    }

    /// <summary>Whether the dialog has a <see cref="PauseProductionButton"/>.</summary>
    public bool OffersPause { get; init; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<BuildingStateChangeEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        var reason = building.BusyReason(OffersPause);
        if (reason is not null) Shows = reason;
        Opacity = reason is null ? 0 : 1;
    }
}
