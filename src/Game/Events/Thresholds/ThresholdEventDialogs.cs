using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>Opens the dialog that a ladder's design chooses.</summary>
public static class ThresholdEventDialogs
{
    /// <summary>Ends when it is closed.</summary>
    public static Task OpenAsync(Toolbox tools, ThresholdEventType ladder) =>
        tools.Get<IUiStackingService>().AskAsync(Create(ladder));

    /// <summary>The dialog is found by this while it is open.</summary>
    public static UiIdentifier IdentifierOf(ThresholdEventType ladder) => new(ladder.NameKey());

    /// <summary>A step of a guidance, which goes on while the dialog is open.</summary>
    public static bool OpenThresholdEventDialogAction(this GuidanceController guidance, Id<ThresholdEventType>? id)
    {
        if (guidance.Get<IBalancingDataService>().Current.ThresholdEvents.Find(id) is not { } ladder)
            return Fail($"Could not find threshold event balancing with id {id?.Value ?? 0}");
        var tools = guidance.Stage.Tools;
        Guard.InBackground(() => OpenAsync(tools, ladder));
        return true;
    }

    /// <summary>The same for the ladder of a quest's event.</summary>
    public static bool OpenThresholdEventDialogByQuestIdAction(this GuidanceController guidance, Id<StoryQuestType> id)
    {
        var design = guidance.Get<IBalancingDataService>().Current;
        if (design.Quests.Find(id) is not { } quest) return Fail($"Could not find quest balancing with id {id.Value}");
        return design.Events.Find(quest.EventId) is { } type
            ? guidance.OpenThresholdEventDialogAction(type.ThresholdEventId)
            : Fail($"Could not find event balancing with id {quest.EventId?.Value ?? 0}");
    }

    internal static View<bool> Create(ThresholdEventType ladder) =>
        ladder.ThresholdEventDialog == ThresholdEventDialogKind.Deliver
            ? new ThresholdEventDialog(ladder)
            : new ThresholdEventRewardDialog(ladder);

    static bool Fail(string why)
    {
        Log.Error<ThresholdEventType>(why);
        return false;
    }
}
