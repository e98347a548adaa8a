using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Survey;

/// <summary>The texts name the page under "survey.url". Without one, the game asks the questions itself.</summary>
public sealed class SurveyPage(Toolbox tools)
{
    /// <summary>Fills in two answers of the page's form.</summary>
    const string Answers = "?usp=pp_url&entry.2071880524={PLAYER_ID}&entry.29524838={PLAYER_LEVEL}";

    /// <summary>
    /// Asks first, as the page learns who the player is. Ends when the player is back, or in the browser.
    /// </summary>
    public async Task OpenAsync()
    {
        var views = tools.Get<IUiStackingService>();
        var page = tools.Get<ILocalizationService>().Url("survey.url");
        if (page == "")
        {
            if (tools.Get<IEventService>().TryGetActiveEventsByEventType(EventKind.TakeSurvey, out var surveys))
                await views.AskAsync(
                    new SurveyDialog(tools.Get<IBalancingDataService>().Current.EventOf(surveys[0])!));
            return;
        }
        if (!await views.AskAsync(new ConfirmDialog("survey.page"))) return;
        Log.Debug<SurveyPage>($"Opening URL: {page}");
        if (await tools.Get<Links>().OpenAsync(page + AnswersOf(tools.Get<IPlayerService>()))) return;
        var shown = LocalizerParams.CreateUnlocalizedPlainText(page);
        await views.AskAsync(new SingleButtonDialog("noBrowser.notice", shown));
    }

    static string AnswersOf(IPlayerService player) => Answers
        .Replace("{PLAYER_ID}", $"{player.PlayerId.Current}")
        .Replace("{PLAYER_LEVEL}", $"{player.PlayerLevel.Current}");
}
