/*
 * Asks three questions in a row within one dialog and collects the ratings in answers. The number
 * of answers drives everything: it selects the question, tells when the survey is complete, and
 * serves as the Entry of the reused node. After the last answer the dialog closes, sends the
 * ratings as feedback, raises the completion link and opens a thank-you dialog.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Survey;

/// <summary>
/// A few questions, each answered with a face. It stands in for a survey provider's page, and ends as that would: with
/// the completion link.
/// </summary>
sealed class SurveyDialog(EventType type) : View<bool>, IReusedNode
{
    /// <summary>
    /// Texts survey.question.1 up to this number must exist.
    /// </summary>
    const int Questions = 3;

    /// <summary>
    /// The order sets the rating, which is the index plus one: "sad" is 1 and "love" is 4.
    /// </summary>
    static readonly string[] Faces = ["sad", "neutral", "smile", "love"];

    readonly EventHost host = new() { Event = type };
    readonly Localizer position = new() { Style = TextStyles.Soft };
    readonly List<int> answers = [];

    /// <summary>The same faces serve all questions: a double click answers only one.</summary>
    object? IReusedNode.Entry => answers.Count;

    /// <summary>
    /// Compares the id of the active run, not of the event type, so a new run with another id
    /// counts as unanswered. False if no run is active.
    /// </summary>
    public static bool IsAnswered(Toolbox tools, EventType type) =>
        tools.Get<IEventService>().TryGetActiveEventByBalancingId(type.Id, out var run)
        && tools.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.LastAnsweredSurveyKey) == run.EventId;

    protected override void OnCreated()
    {
        var faces = Faces.Select((face, index) => new Button
        {
            Name = face, Colors = Palette.Blue, Width = 168, Height = 168, Radius = 42, Padding = 0,
            Children = [new IconView(face, 114)], ActionAsync = () => AnswerAsync(index + 1),
        });
        Add(new DialogFrame
        {
            Icon = type.Icon, Title = new Localizer(type.NameKey()), Width = 1020,
            Children = [host, new Row { Spacing = 27, Gather = Align.Center, Children = [.. faces] }, position],
        });
        Ask();
    }

    /// <summary>
    /// Shows the question after the last answered one: with one answer given, that is
    /// survey.question.2 at position 2 of 3.
    /// </summary>
    void Ask()
    {
        host.Says = LocalizerParams.CreateText("survey.question." + (answers.Count + 1));
        position.Shows = LocalizerParams.CreateText("survey.position", answers.Count + 1, Questions);
    }

    async Task AnswerAsync(int rating)
    {
        // A click after the last answer is dropped, as it would add a fourth rating.
        if (answers.Count == Questions) return;
        answers.Add(rating);
        if (answers.Count < Questions)
        {
            Ask();
            return;
        }
        Complete(true);
        // The event may have ended while the dialog was open. Then it just closes, with no
        // feedback, completion link or thanks.
        if (!Get<IEventService>().TryGetActiveEventByBalancingId(type.Id, out _)) return;
        // The ratings are joined in the order of the questions, as in "3 4 2" after the name.
        Get<ITrackingHelper>()
            .SendFeedback($"{type.Name}: {string.Join(' ', answers)}", WexoTrackingFeedbackSource.IngameFeedback);
        Stage.Events.SendEvent(new DeepLinkActivatedEvent(SurveyLink.Completion));
        await Get<IUiStackingService>().AskAsync(new SingleButtonDialog("survey.thanks") { Picture = "heart" });
    }
}
