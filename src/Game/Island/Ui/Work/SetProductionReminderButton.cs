/*
 * A bell button that flips a building's reminder through the reminder service and confirms it with
 * a floating text. The state is kept on the building, not here; the marker is matched to it
 * whenever the button is enabled, and again after a click.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>A bell that switches the building's reminder. It is marked while none is set.</summary>
sealed class SetProductionReminderButton : Button
{
    readonly Entity building;
    readonly SignView marker = new(SignShape.Cross, Palette.Red, 30) { Align = Align.End };

    public SetProductionReminderButton(Entity building)
    {
        this.building = building;
        Width = 78;
        Padding = new(6, 6, 6, 12);
        AlignY = Align.Center;
        Add(new IconView("bell", 51));
        Add(marker);
        Action = Switch;
    }

    /// <summary>
    /// A building without the component counts as having no reminder.
    /// </summary>
    bool IsSet => building.TryGet<ProcessFinishedReminderSet>(out var reminder) && reminder.Value;

    protected override void OnEnabled() => marker.Active = !IsSet;

    void Switch()
    {
        // The production may have ended while the button was still in sight; a click then does
        // nothing.
        if (!building.Has<ProductionData>()) return;
        // Taken before the service call, so that request, marker and text agree. If it was set,
        // the service gets false, the marker appears and the text says removed.
        var wasSet = IsSet;
        Get<IProductionReminderService>().EnableDisableReminder(building.Get<Building>().Id, !wasSet);
        marker.Active = wasSet;
        var text = wasSet ? "work.reminderRemoved" : "work.reminderSet";
        Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText(text));
    }
}
