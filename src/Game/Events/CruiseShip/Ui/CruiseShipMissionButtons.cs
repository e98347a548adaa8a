/*
 * Offers the actions that fit one mission's state. The constructor wires each button to a server
 * request, a dialog, a hint or a guided tour. Setup stores the mission and derives from its state
 * which buttons are active. The handlers read the stored mission only when pressed, so they rely
 * on Setup having shown their button for a mission that isn't null. Giving up and discarding first
 * go through ConfirmAsync, which asks the player.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;
using static Kestrel.Tidewood.Game.Events.CruiseShip.Ui.CruiseShipMissionDetailsState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>What can be done with the chosen mission.</summary>
sealed class CruiseShipMissionButtons : Row
{
    readonly Button start = Wide("cruise.start", Palette.Green), startBuy = Wide("cruise.startBuy", Palette.Violet);
    /// <summary>
    /// Looks like a disabled start but can still be pressed, so that the press can explain through
    /// WhyNot what stands in the way.
    /// </summary>
    readonly Button grayedOutStart = Wide("cruise.start", Palette.Grey);
    readonly Button showMe = Wide("cruise.showMe", Palette.Blue), collect = Wide("cruise.collect", Palette.Green);
    readonly Button giveUp = Small("bin", "cruise.giveUp.yes"), discard = Small("bin", "cruise.discard.yes");
    readonly SkipButton skip = new(SkipTimerType.CruiseShipCooldown, 0) { Text = CreateText("cruise.skip"), Grow = 1 };
    CruiseShipMissionDetailsData? data;

    public CruiseShipMissionButtons()
    {
        Spacing = 15;
        Height = 96;
        Children = [giveUp, discard, start, startBuy, grayedOutStart, showMe, collect, skip];
        start.ActionAsync = () => Requests.TryAsync(Cruise.PickMissionAsync(MissionId, buyMission: false));
        startBuy.ActionAsync = () => Dialogs.AskAsync(new CruiseShipDailyQuotaReachedDialog(MissionId));
        grayedOutStart.Action = () => Get<IFloatingTextService>().ShowText(grayedOutStart, WhyNot());
        showMe.ActionAsync = ShowMeAsync;
        collect.ActionAsync = () => Requests.TryAsync(Cruise.CompleteMissionAsync());
        skip.ActionAsync = () => Requests.TryAsync(Cruise.SkipMissionCooldownAsync(MissionId));
        giveUp.ActionAsync = () => ConfirmAsync(CruiseShipNotices.GiveUp(), (cruise, _) => cruise.RemoveMissionAsync());
        // The id goes along because any free mission may be discarded, while giving up needs none
        // and ignores it.
        discard.ActionAsync =
            () => ConfirmAsync(CruiseShipNotices.Discard(), (cruise, id) => cruise.TrashMissionAsync(id));
    }

    ICruiseShipService Cruise => Get<ICruiseShipService>();
    IPlayerRequests Requests => Get<IPlayerRequests>();
    IUiStackingService Dialogs => Get<IUiStackingService>();
    /// <summary>
    /// Throws while no mission is set, so read it only from the handler of a button that Setup has
    /// activated.
    /// </summary>
    int MissionId => data!.Mission.Id;

    /// <summary>
    /// Goes by the first task of the mission's type and is null without a mission. Setup tests it
    /// before it activates showMe, and ShowMeAsync counts on that test.
    /// </summary>
    QuestTaskConfig? Config =>
        data is null ? null : Get<IBalancingDataService>().Current.TryGetQuestTaskConfigData(data.Type.Task[0]);

    public void Setup(CruiseShipMissionDetailsData? shown)
    {
        var state = shown?.State ?? None;
        data = shown;
        // In these three states none of the buttons below becomes active, so the empty row is
        // hidden as a whole.
        Active = state is not (None or OtherPlayerInProgress or Failed);
        start.Active = state == ReadyToStart;
        startBuy.Active = state == ReadyToBuy;
        grayedOutStart.Active = state is ReadyToStartUnavailable or RequirementsNotMet;
        // Reads the three flags set just above, so it must come after them. A mission with unmet
        // requirements, for example, can still be discarded, provided the guild grants the right.
        discard.Active = (start.Active || startBuy.Active || grayedOutStart.Active)
            && Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.DiscardCruiseTournamentMission);
        giveUp.Active = state == InProgress;
        showMe.Active = state == InProgress && Config is { } config && Get<IQuestTaskConfigUtils>().HasGuidance(config);
        collect.Active = state == ReadyToCollect;
        // A free mission cools down until its StartTime, so the start of the mission is the end of
        // this timer.
        skip.EndTimestamp = shown?.Mission.StartTime ?? 0;
        skip.Active = state == OnCooldown;
    }

    static Button Wide(string text, Gradient colors) =>
        new() { Label = new Localizer(text) { MaxLines = 1 }, Colors = colors, Grow = 1, Height = 96 };

    static Button Small(string icon, string hint) => new()
    {
        Name = hint, Icon = icon, Colors = Palette.Red, Width = 108, Height = 96, Padding = new(0, 6, 0, 12),
        Components = [new TooltipController(() => new TooltipWithDescription(CreateText(hint)))],
    };

    /// <summary>
    /// The level comes first, since nothing else matters until it is reached. With 1 of 3 missions
    /// completed the quota can't be the obstacle, so the player is told to complete the current
    /// one. With 3 of 3 the text counts down to the next cycle.
    /// </summary>
    LocalizerParams WhyNot()
    {
        var (completed, limit, _) = Cruise.GetCompletedMissionAmountAndMissionLimit();
        var untilNextCycle = Cruise.NextCycleUpdateTimestamp - Get<ITimeService>().CurrentUtcTimestampInt;
        return data!.RequiredLevel > 0 ? CreateText("cruise.needsLevel", data.RequiredLevel)
            : completed < limit ? CreateText("cruise.completeCurrent")
            : CreateText("cruise.quotaReached", CreateDurationTicking(untilNextCycle));
    }

    Task ShowMeAsync()
    {
        // Ends the view around the buttons before the guidance starts.
        FindAbove<View>()?.CompleteWithDefault();
        // Without known progress the guidance starts from 0.
        var done = Cruise.TryGetMissionProgress(out var progress) ? progress.Current : 0;
        return Get<IQuestTaskConfigUtils>()
            .PlayTaskGuidanceAsync(data!.Mission.MissionId, data.Type.Task[0], Config!, done);
    }

    /// <summary>The question stays on the screen until the server has answered.</summary>
    async Task ConfirmAsync(ConfirmDialog question, Func<ICruiseShipService, int, Task> actAsync)
    {
        // Everything is read before the first await. Setup may store another mission, or null,
        // while the question is open, and the answer must still apply to the mission that was
        // asked about.
        var cruise = Cruise;
        var requests = Requests;
        var missionId = MissionId;
        await using var open = Dialogs.Open(question);
        // A refusal sends nothing. The request is awaited here so that the dialog is disposed only
        // after it has ended.
        if (await question.Result) await requests.TryAsync(actAsync(cruise, missionId));
    }
}
