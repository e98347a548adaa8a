using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Intros;

/// <summary>Tells an intro which event it is for.</summary>
sealed class EventLifecycleGuidanceSetup(EventLifecycleData entry) : Component
{
    public EventLifecycleData EventLifecycleData => entry;
}

/// <summary>The guidances with which events introduce themselves: a conversation, then a dialog.</summary>
static class EventIntros
{
    static readonly Guidance
        Default = new("event intro", guidance =>
            PlayAsync(guidance, GetIntroDialogAssetFromEventLifecycleDataTask(guidance))),
        BuffEvent = new("bonus intro", async guidance =>
            BuffEventTryGetIntroDialogTask(guidance) is { } dialog && await PlayAsync(guidance, dialog)),
        MysteryIsland = new("island intro", PlayOncePerRunAsync);

    public static Guidance Of(EventIntro intro) => intro switch
    {
        EventIntro.BuffEvent => BuffEvent,
        EventIntro.MysteryIsland => MysteryIsland,
        _ => Default,
    };

    extension(GuidanceController guidance)
    {
        EventLifecycleData Data => guidance.Find<EventLifecycleGuidanceSetup>()!.EventLifecycleData;
        DesignData Design => guidance.Get<IBalancingDataService>().Current;
        EventType Event => guidance.Design.Events[guidance.Data.Event];

        EventParam? Run =>
            guidance.Get<IEventService>().TryGetActiveEventByBalancingId(guidance.Data.Event, out var run) ? run : null;
    }

    static EventInfoDialogKind GetIntroDialogAssetFromEventLifecycleDataTask(GuidanceController guidance) =>
        guidance.Data.InfoDialog;

    static EventInfoDialogKind? BuffEventTryGetIntroDialogTask(GuidanceController guidance) =>
        guidance.Run is not null && guidance.Event.Requirements.AreMet(guidance.Get<IPlayerFacts>())
            ? guidance.Design.BuffEvents.Find(guidance.Event.RelatedBuffEvent)?.InfoDialog
            : null;

    /// <summary>The event stays unseen, so the player's own key-values remember that its intro was shown.</summary>
    static async Task<bool> PlayOncePerRunAsync(GuidanceController guidance)
    {
        var remembered = guidance.Get<IRemoteKeyValueStorageService>();
        if (guidance.Run is not { } run || remembered.Get(RemoteKeys.LastIntroducedIslandEventKey) == run.EventId
            || !await PlayAsync(guidance, guidance.Data.InfoDialog, marksAsSeen: false)) return false;
        remembered.Set(RemoteKeys.LastIntroducedIslandEventKey, run.EventId);
        return true;
    }

    static async Task<bool> PlayAsync(GuidanceController guidance, EventInfoDialogKind dialog, bool marksAsSeen = true)
    {
        await guidance.Get<IConversationService>().ShowConversationAsync(guidance.Data.OpeningConversation);
        return await ShowIntroDialogAction(guidance, EventInfoDialogBase.Create(dialog, guidance.Event), marksAsSeen);
    }

    static async Task<bool> ShowIntroDialogAction(
        GuidanceController guidance, EventInfoDialogBase dialog, bool marksAsSeen)
    {
        // The tutorial has the right of way; the intro comes again when it is done.
        if (guidance.Run is not { } run || guidance.Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive)
            return false;
        dialog.Setup(run);
        await guidance.Get<IUiStackingService>().AskAsync(dialog);
        var events = guidance.Get<IEventService>();
        if (marksAsSeen && events.TryGetEventParamByServerId(run.EventId, out _))
            await events.MarkEventAsSeenAsync(run.EventId);
        return true;
    }
}
