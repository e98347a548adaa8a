/*
 * Builds a dialog of buttons, some opening a place in the game and some opening a web page, and
 * reports a press to the story quests. Place makes the in-game buttons and turns a press away
 * while the feature is locked; Link dresses the web buttons and hooks their click. Both routes end
 * in SendQuestCompleted, which starts CompleteSocialQuestsAsync in the background. That method
 * finds the unfinished story quests with a social task, tries to complete them, and then shows
 * their closing conversations.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Profile.Leaderboards;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>
/// Leads to where players meet: in the game, and on those pages that the world has. Following any of the ways completes
/// the tasks that ask for it.
/// </summary>
sealed class CommunityDialog : View<bool>
{
    /// <summary>
    /// Held in a field as well as in the frame, because OnEnabled decides anew which of them to
    /// show.
    /// </summary>
    readonly OpenUrlButton[] pages;

    public CommunityDialog()
    {
        // Filled before the frame is built, since the column below spreads this array into its
        // children.
        pages =
        [
            Link(new OpenCommunityPage(), "globe", "community.page", SendQuestCompleted),
            Link(new OpenLocalizedUrl("community.chat.url"), "chat", "community.chat", OnDiscordButtonClicked),
            Link(new OpenLocalizedUrl("community.fans.url"), "thumb-up", "community.fans", OnFacebookButtonClicked),
        ];
        Add(new DialogFrame
        {
            Width = 960, Icon = "friends", Title = new Localizer("community.title"),
            Children =
            [
                new IconView("houses", 150),
                new Localizer("community.text") { Margin = new(30, 0) },
                new Column
                {
                    Spacing = 15, Width = 600, AlignX = Align.Center,
                    Children =
                    [
                        Place(FeatureUnlockType.Chat, "chat", "chat.title",
                            () => Get<IChatService>().OpenChatPanelAsync("")),
                        Place(FeatureUnlockType.Guild, "guild", "guildDialog.title",
                            () => Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Automatic)),
                        Place(FeatureUnlockType.Leaderboards, "trophy", "leaderboard.button",
                            () => Get<IUiStackingService>().AskAsync(new LeaderboardDialog())),
                        .. pages,
                    ],
                },
            ],
        });
    }

    public void OnDiscordButtonClicked() => SendQuestCompleted();

    public void OnFacebookButtonClicked() => SendQuestCompleted();

    protected override void OnEnabled()
    {
        // A link whose page has no address is switched off rather than left as a dead button.
        foreach (var page in pages) page.Active = page.HasPage;
    }

    /// <summary>
    /// Makes a button for a place in the game. The action is attached after creation because it
    /// needs the button itself, to show the locked text at it.
    /// </summary>
    Button Place(Id<FeatureUnlockType> feature, string icon, string nameKey, Func<Task> openAsync)
    {
        var button = new Button { Icon = icon, Label = new Localizer(nameKey) };
        button.ActionAsync = () =>
        {
            // Checked at the press and not when the dialog is built, so a feature unlocked in the
            // meantime opens without a new dialog.
            if (!Get<IFeatureUnlockService>().IsFeatureUnlocked(feature))
            {
                // A feature without requirements has no level to name, and the text then says 1.
                var level = Get<IBalancingDataService>().Current.FeatureUnlocks[feature].Requirements?.MinPlayerLevel;
                Get<IFloatingTextService>().ShowText(
                    button, LocalizerParams.CreateText("community.locked", level ?? 1));
                return Task.CompletedTask;
            }
            // Sent before the place opens, so the quest doesn't wait for the player to leave it. A
            // locked button has returned by now and completes nothing.
            SendQuestCompleted();
            return openAsync();
        };
        return button;
    }

    /// <summary>
    /// Sets up the button it is given and returns the same one, so that the array above can be
    /// written as a plain list.
    /// </summary>
    static OpenUrlButton Link(OpenUrlButton button, string icon, string nameKey, Action clicked)
    {
        button.Icon = icon;
        button.Label = new Localizer(nameKey);
        button.Clicked += clicked;
        return button;
    }

    /// <summary>It goes on after the dialog has closed.</summary>
    void SendQuestCompleted()
    {
        // Taken from the stage now, while the dialog is still on it; the background work uses only
        // this local.
        var tools = Stage.Tools;
        Guard.InBackground(() => tools.Get<IPlayerRequests>().TryAsync(CompleteSocialQuestsAsync(tools)));
    }

    /// <summary>
    /// Static, so that it can't lean on a dialog that may be gone. All it needs comes through the
    /// tools.
    /// </summary>
    static async Task CompleteSocialQuestsAsync(Toolbox tools)
    {
        var story = tools.Get<IQuestService>().DefaultQuests;
        var types = tools.Get<IBalancingDataService>().Current.Quests;
        // OfType drops quests whose type isn't found along with those that aren't story quests.
        // ToList matters: left lazy, the query would run again for the Zip below, after quests had
        // become completed, and the types would no longer line up with their results.
        var social = story.GetAllQuests()
            .Where(quest => quest.State != QuestStateType.Completed)
            .Select(quest => types.Find(new(quest.QuestId))).OfType<StoryQuestType>()
            .SelectMany(type => type.Task.Where(task => task.Kind == QuestTaskKind.JoinSocial), (type, _) => type)
            .ToList();

        // The attempts run side by side. WhenAll returns results in the order of its tasks, so the
        // first result belongs to the first type in the list.
        var completions = await Task.WhenAll(social.Select(type => story.TryCompleteTasksAsync(type.Id.Value)));
        // Conversations are awaited one by one, so two quests completed by the same press don't
        // talk over each other. A quest that triggers its own closing conversation is passed over
        // here.
        foreach (var (type, isCompleted) in social.Zip(completions))
            if (isCompleted && !type.AutoTriggerOutroConversation)
                await tools.Get<IConversationService>().ShowConversationAsync(type.OutroConversation);
    }
}
