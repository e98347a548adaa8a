/*
 * Builds a new dialog on each call, and marks as destructive the two questions whose yes makes
 * CruiseShipMissionButtons give up or discard a mission.
 */
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

static class CruiseShipNotices
{
    public static SingleButtonDialog AlreadyTaken() => new("cruise.taken") { Picture = "cruise-ship" };

    public static ConfirmDialog GiveUp() => new("cruise.giveUp") { Picture = "flag", IsDestructive = true };

    public static ConfirmDialog Discard() => new("cruise.discard") { Picture = "bin", IsDestructive = true };
}
