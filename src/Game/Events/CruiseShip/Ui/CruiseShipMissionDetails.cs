/*
 * Shows the chosen mission in full, or an invitation to choose one. Setup picks the pages that fit
 * the state, hands the mission to the buttons, and then fills in the task through ShowTask and the
 * times through ShowTimes. If another player holds the mission, the name is looked up in the
 * background and compared with the current field before it is shown. OpeningLevel has to be set
 * before Setup, which is where it is read.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;
using static Kestrel.Tidewood.Game.Events.CruiseShip.Ui.CruiseShipMissionDetailsState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>The chosen mission: what it asks for and brings, how far it is, and what can be done with it.</summary>
sealed class CruiseShipMissionDetails : Panel
{
    const float FailedSeconds = 2;

    readonly IconView icon = new(size: 132), statusIcon = new(size: 39);
    readonly Localizer
        title = new() { Style = TextStyles.Heading, MaxLines = 1 },
        infoText = new() { MaxLines = 2 },
        amount = new() { Style = TextStyles.On(Palette.Blue, 42) },
        progressText = new(),
        duration = new() { Style = TextStyles.Number },
        playerName = new() { Style = TextStyles.Heading, MaxLines = 1 },
        invitation = new() { Style = TextStyles.Heading },
        failed = new("cruise.failed") { Style = TextStyles.Lacking(48), Height = 96 };
    readonly Panel stage = new() { Height = 168, Padding = 9 };
    readonly Panel status = new()
    {
        Style = Plates.Pill, Width = 66, Height = 66, AlignX = Align.End, AlignY = Align.Start,
    };
    readonly ProgressBar progress = new();
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };
    readonly TimerDisplay cooldown = new() { Style = TextStyles.Number with { Size = 45 } };
    readonly ItemDisplay reward = new(size: 96);
    readonly TournamentPointDisplay points = new() { Kind = TournamentKind.CruiseShip, ApplyHappinessBuff = false };
    readonly CruiseShipMissionButtons buttons = new();
    /// <summary>
    /// These are not exclusive: takenBy appears beneath active, while noSelection and cooling each
    /// replace it.
    /// </summary>
    readonly Column noSelection, active, cooling, takenBy;
    readonly Row fixedTime;
    /// <summary>
    /// What Setup last showed. It tells a refresh from a change of mission, and a late name from a
    /// current one.
    /// </summary>
    CruiseShipMissionDetailsData? current;

    public CruiseShipMissionDetails()
    {
        Style = Plates.Card;
        Padding = 24;
        progress.Add(progressText);
        stage.Add(new Row { Spacing = 15, Gather = Align.Center, Children = [icon, amount] });
        // Add returns the child it was given, so the icon lies inside the pill and is hidden along
        // with it.
        stage.Add(status).Add(statusIcon);
        fixedTime = new() { Spacing = 9, Gather = Align.Center, Children = [new IconView("clock", 42), duration] };
        takenBy = new() { Height = 96, Children = [playerName, new Localizer("cruise.takenBy")] };
        var captain = new CharacterInstance { Width = 270, Height = 405, AlignX = Align.Center };
        captain.Appearance = new(Character.Teo, CharacterEmotion.Happy);
        noSelection = Page(captain, invitation);
        cooling = Page(new IconView("hourglass", 168), new Localizer("cruise.cooldown"), cooldown);
        active = Page(
            title, stage, infoText, progress, fixedTime, timer,
            new Row { Spacing = 45, Gather = Align.Center, Children = [reward, points] });
        Add(new Column { Spacing = 12, Children = [noSelection, cooling, active, takenBy, failed, buttons] });

        static Column Page(params UiNode[] lines) =>
            new() { Grow = 1, Spacing = 12, Gather = Align.Center, Children = lines };
    }

    /// <summary>The level of the first mission, if the player can't take any yet.</summary>
    public int OpeningLevel { get; set; }

    /// <param name="data">Null while none is chosen.</param>
    public void Setup(CruiseShipMissionDetailsData? data)
    {
        // Compares ids, so new data for the same mission counts as a refresh. Going from no
        // mission to one, or back, counts as a change.
        var isAnother = current?.Mission.Id != data?.Mission.Id;
        current = data;
        var state = data?.State ?? None;
        noSelection.Active = state == None;
        invitation.Shows = CreateText(OpeningLevel > 0 ? "cruise.opensAt" : "cruise.choose", OpeningLevel);
        cooling.Active = state == OnCooldown;
        // Stays visible for a failed mission and for one held by another player, with their own
        // lines added below it.
        active.Active = state is not (None or OnCooldown);
        takenBy.Active = state == OtherPlayerInProgress;
        failed.Active = state == Failed;
        // Comes before the return for null, so that the buttons are cleared as well when nothing
        // is chosen.
        buttons.Setup(data);
        if (data is null) return;
        ShowTask(data);
        ShowTimes(data);
        // A refresh keeps the name already shown, and only a change of mission clears it, so the
        // text doesn't flicker while the lookup runs again.
        if (isAnother) playerName.Shows = null;
        if (takenBy.Active) InBackground(() => ShowPlayerNameAsync(data));
    }

    /// <summary>
    /// The text must be visible already, so call Setup with the failed mission first. It shrinks
    /// from 2.5 times its size within half a second, then stands still until the returned task ends
    /// after two seconds.
    /// </summary>
    public Task PlayTaskFailedAnimationAsync()
    {
        Get<IAudioService>().Play("warning");
        Tween.Scale(failed, 1, .5f, Ease.OutBack, from: 2.5f);
        return Stage.Loop.Delay(FailedSeconds);
    }

    void ShowTask(CruiseShipMissionDetailsData data)
    {
        var cruise = Get<ICruiseShipService>();
        var task = data.Type.Task[0];
        title.Shows = CreateText(data.Type.TitleLocalizationKey);
        icon.Icon = data.Icon;
        stage.Style = Plates.Stage with { Colors = data.Colors ?? Palette.Sky };
        status.Active = data.State is ReadyToCollect or Failed;
        statusIcon.Icon = data.State == Failed ? "no" : "yes";
        // Without a description the line names the level still needed, and if there is none it
        // stays empty.
        infoText.Shows = cruise.TryGetMissionDescription(data.Mission.MissionId, out var description) ? description
            : data.RequiredLevel > 0 ? CreateText("cruise.needsLevel", data.RequiredLevel)
            : null;
        points.TryAddTournamentPoints(data.Points);
        var (item, paid) = data.Type.Reward[0];
        reward.Setup(item, SignedAmount.Of(paid));

        // The bar and the amount take turns: a mission not yet begun shows how much it asks for,
        // and one that is running or over shows how far it got.
        progress.Active = data.State is InProgress or ReadyToCollect or Failed;
        amount.Active = !progress.Active;
        amount.Shows = CreateText("cruise.multiplier", task.Amount);
        // Without known progress the bar reads 0 of the amount the task asks for.
        var (done, target) = cruise.TryGetMissionProgress(out var known) ? known : (0, task.Amount);
        progressText.Shows = CreateText("cruise.divider", done, target);
        // The cast keeps 3 of 12 at 0.25, where whole numbers would give 0. A target of 0 gives an
        // empty bar instead of a division by zero.
        progress.SetValueWithoutAnimation(target > 0 ? (float)done / target : 0);
    }

    void ShowTimes(CruiseShipMissionDetailsData data)
    {
        var isRunning = Get<ITimeService>().CurrentUtcTimestampInt < data.Mission.EndTime;
        cooldown.EndTimestamp = data.Mission.StartTime;
        // The countdown runs only while the end lies ahead. A mission ready to collect before its
        // end shows neither this nor the fixed time, as there is nothing left to wait for.
        timer.Active = isRunning && data.State != ReadyToCollect;
        timer.UpdateTimerDisplay(data.Mission.EndTime);
        fixedTime.Active = !isRunning;
        // A failed mission has no time left and shows 0. Otherwise this is the time the mission
        // type allows.
        duration.Shows = CreateDurationFixed(data.State == Failed ? 0 : data.Type.CompletionTime);
    }

    async Task ShowPlayerNameAsync(CruiseShipMissionDetailsData data)
    {
        var player = await Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(data.Mission.AssignedMemberId);
        // Records compare by value, so a refresh with equal data still accepts the name. If
        // something else is shown by now the answer is dropped, and the later Setup has started
        // its own lookup if it needs one.
        if (current == data) playerName.Shows = PlayerNames.ToText(player.PlayerName);
    }
}
