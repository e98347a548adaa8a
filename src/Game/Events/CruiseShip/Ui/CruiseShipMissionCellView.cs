/*
 * Shows one mission in a list whose cells are reused for other rows. Fill must therefore set each
 * part that depends on the row, or something of the previous mission would remain. What the row
 * itself holds is shown at once. The name and picture of an assigned player are filled in by
 * ShowAssignedPlayerAsync in the background, which stops when the cell is emptied.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;
using static Kestrel.Tidewood.Game.Events.CruiseShip.Ui.CruiseShipMissionDetailsState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>What a mission asks for or who holds it, and its points. While it cools down, only the time.</summary>
sealed class CruiseShipMissionCellView : ListCell<CruiseShipMissionCellViewData>
{
    readonly Panel plate = new() { Padding = new(9, 12), BlocksPointer = false };
    readonly IconView icon = new(size: 105), pointsIcon = new(size: 39);
    readonly CustomizableProfilePicture picture = new(93) { Align = Align.Center };
    readonly Localizer playerName = new() { MaxLines = 1 }, amount = new() { MaxLines = 1 };
    readonly TimerDisplay cooldown = new() { Style = TextStyles.Soft, MaxLines = 1 };
    /// <summary>
    /// Asked only in Fill, so a change of selection shows when the cell is filled again.
    /// </summary>
    readonly Func<int, bool> isTaskSelected;
    /// <summary>
    /// A function and not a task, because the list gets a new task with each set of data and the
    /// cell outlives them.
    /// </summary>
    readonly Func<Task> guildInfo;
    readonly Row footer;

    public CruiseShipMissionCellView(
        Action<int> onTaskPressed, Func<int, bool> isTaskSelected, Func<Task> guildInfo)
    {
        this.isTaskSelected = isTaskSelected;
        this.guildInfo = guildInfo;
        Height = 192;
        footer = new() { Spacing = 6, Gather = Align.Center, Children = [pointsIcon, amount] };
        plate.Add(new Column
        {
            Children = [new UiNode { Grow = 1, Children = [icon, picture] }, playerName, footer, cooldown],
        });
        // Item is read at the time of the press, so a reused cell reports the mission it shows
        // now.
        Add(new PressArea
        {
            Sound = "select", Action = () => onTaskPressed(Item.Details!.Mission.Id), Children = [plate],
        });
    }

    /// <summary>
    /// The id stays the same when new data is built for the same mission.
    /// </summary>
    protected override object IdentityOf(CruiseShipMissionCellViewData row) => row.Details!.Mission.Id;

    protected override void Fill(CruiseShipMissionCellViewData row)
    {
        var data = row.Details!;
        var isCooling = data.State == OnCooldown;
        var isAssigned = data.Mission.AssignedMemberId > 0;
        // A level of -1 means the requirements are met. Once somebody holds the mission the level
        // no longer matters, and the player is shown instead.
        var showsLevel = data.RequiredLevel >= 1 && !isAssigned;

        // Cooling down wins over all other looks, then the colour of the state, then grey for a
        // level not yet reached.
        var style = isCooling ? Plates.Hollow with { Radius = 27 }
            : new PlateStyle(data.Colors ?? (showsLevel ? Palette.Grey : Palette.Cream), 27);
        // The outline goes on a copy, so the shared plate styles stay as they are.
        plate.Style = isTaskSelected(data.Mission.Id)
            ? style with { Outline = 7, OutlineColor = Palette.Orange.Bottom }
            : style;
        cooldown.Active = isCooling;
        cooldown.EndTimestamp = data.Mission.StartTime;
        // Level 12 shows the level without the points icon, level -1 with 40 points shows the icon
        // and 40, and level -1 with 0 points shows no footer.
        footer.Active = !isCooling && (showsLevel || data.Points > 0);
        icon.Active = !isAssigned;
        icon.Icon = isCooling ? "hourglass" : data.Icon;
        pointsIcon.Active = !showsLevel;
        pointsIcon.Icon = Get<ICruiseShipTournamentService>().Tournament.PointsDefinition.Icon;
        amount.Shows = showsLevel ? CreateText("cruise.level", data.RequiredLevel) : data.Points;
        amount.Style = data.Colors is { } colors ? TextStyles.On(colors, 30)
            : showsLevel ? TextStyles.Soft
            : TextStyles.Number;
        playerName.Style = TextStyles.On(data.Colors ?? Palette.Blue, 25);
        picture.Active = playerName.Active = isAssigned;
        if (isAssigned) InBackground(() => ShowAssignedPlayerAsync(data.Mission.AssignedMemberId));
    }

    async Task ShowAssignedPlayerAsync(long id)
    {
        // Taken before the first await, while it still belongs to this row. Later it could be that
        // of the row which has replaced it.
        var emptied = UntilEmptied;
        var isOwn = id == Get<IPlayerService>().PlayerId.Current;
        // A known member appears without delay. Otherwise the name and picture are blanked, since
        // a reused cell may still show somebody else.
        if (!TryShowMember()) Show("", visual: null);
        await guildInfo();
        // The guild's members may be known by now, which saves the separate lookup below.
        if (emptied.IsCancellationRequested || TryShowMember()) return;
        var stranger = await Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(id);
        // The cell may have been emptied during this second wait too, and a late answer must not
        // overwrite another mission.
        if (!emptied.IsCancellationRequested) Show(stranger.PlayerName, stranger.PlayerVisuals);

        bool TryShowMember()
        {
            // A member without a visual counts as not found, so the search goes on to the next
            // source.
            if (!Get<IGuildMemberManagement>().TryGetMemberInfoById(id, out var member)
                || member.Visual is null) return false;
            Show(member.Name, member.Visual);
            return true;
        }

        void Show(string name, PlayerVisualParam? visual)
        {
            playerName.Shows = PlayerNames.ToText(isOwn ? "" : name);
            picture.Setup(new ProfilePictureData(isOwn, new CustomizableProfilePictureData(visual)));
        }
    }
}
