/*
 * Runs the sequences of one friendship on top of a FriendshipDialogLayout: the greeting after
 * opening, a present when the player gives one, and a check for a new level after either. Each
 * asks the server through AskAsync and works with the friendship that comes back, comparing it
 * with the one from before to show the gain. Block registers a sequence for as long as it runs;
 * while one is registered, the layout is blocked and a tap on the background doesn't close the
 * dialog. A new level completes the dialog with true.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>
/// One resident's friendship. It greets them and raises the level by itself, and lets the player give presents. It is
/// deaf while such a sequence runs, and closes after a new level.
/// </summary>
public sealed class FriendshipDialog : View<bool>
{
    /// <summary>
    /// The longest wait for the character. After that the greeting goes ahead without it.
    /// </summary>
    const float TimeToWaitForCharacterLoadBeforeTriggeringGreeting = 5;

    readonly NpcType npc;
    /// <summary>
    /// The state when the dialog was made. The greeting's gain is measured from it, and it steps in
    /// where nothing newer is known.
    /// </summary>
    readonly Friendship opening;
    readonly FriendshipDialogLayout layout;
    /// <summary>
    /// A set and not a flag, since sequences overlap: a level raised by a present blocks inside the
    /// present's own block, and the layout is freed when both have ended.
    /// </summary>
    readonly HashSet<InteractionBlockerOrigin> interactionBlockers = [];

    /// <param name="periodEnd">In server time.</param>
    public FriendshipDialog(NpcType npc, Friendship friendship, int periodEnd)
    {
        this.npc = npc;
        opening = friendship;
        layout = new(npc, periodEnd);
        Children = [layout, layout.Confetti, layout.Appreciation];
        layout.GivePresent.ActionAsync = GivePresentAsync;
    }

    enum InteractionBlockerOrigin { Greet = 1, LevelUp, GivePresent }

    public override bool ClosesOnBackgroundTap => interactionBlockers.Count == 0;

    IFriendshipService Friendships => Get<IFriendshipService>();
    IRandomResourceContainerService Containers => Get<IRandomResourceContainerService>();

    Friendship Current => Friendships.TryGetFriendshipForNpc(npc.Id, out var friendship) ? friendship : opening;

    internal async Task ShowAppreciationAsync(NpcPresentType present)
    {
        layout.Main.Active = false;
        await layout.Appreciation.ShowAppreciationTextAsync(npc, present);
        layout.Main.Active = true;
    }

    protected override void OnStarted()
    {
        layout.Show(opening);
        InBackground(GreetAndLevelUpAsync);
    }

    /// <summary>One after the other, so that the level is checked once, with the greeting's points.</summary>
    async Task GreetAndLevelUpAsync()
    {
        var friendship = opening;
        var characterLoad = layout.Character.SetupCharacterAsync(npc);
        if (!opening.GreetingIsAvailable) await Shown;
        else
        {
            // Lasts to the end of this branch, so the greeting's block is lifted before the level
            // is checked.
            using var blocked = Block(InteractionBlockerOrigin.Greet);
            await Task.WhenAny(
                characterLoad, Stage.Loop.Delay(TimeToWaitForCharacterLoadBeforeTriggeringGreeting, UntilDestroyed));
            // WhenAny doesn't throw when the delay is cancelled, so a dialog destroyed during the
            // wait has to be noticed here.
            UntilDestroyed.ThrowIfCancellationRequested();
            layout.Greet();
            // After a refusal the opening state is used. Its points are unchanged, so no gain is
            // animated, but the level is still checked.
            friendship = await AskAsync(Friendships.Interactions.TryGreetNpcAsync(npc.Id)) ?? opening;
            await Shown.WaitAsync(UntilDestroyed);
            if (friendship.Points != opening.Points) await AnimateGainAsync(opening, friendship, layout.GreetingAnchor);
            layout.Show(friendship);
        }

        // Gets the points from before the greeting, so the level's screen can show the whole gain.
        await HandleFriendshipLevelUpAsync(friendship, opening.Points);
    }

    async Task GivePresentAsync()
    {
        // Null means that no present was chosen. Nothing is blocked until the choice is made.
        if (await Get<IUiStackingService>().AskAsync(new NpcPresentInventoryDialog(npc, this)) is not { } present)
            return;

        using var blocked = Block(InteractionBlockerOrigin.GivePresent);
        // Read before the request, because afterwards the service may already return the new
        // points.
        var before = Current;
        if (await AskAsync(Friendships.Interactions.TryGivePresentToNpcAsync(npc.Id, present.Id)) is not { } after)
            return;

        layout.ShowPresentsGiven(after);
        await ShowAppreciationAsync(present);

        // The screen of a new level shows the gain itself.
        if (!CanLevelUp(after))
            await Task.WhenAll(layout.CelebratePresentAsync(), AnimateGainAsync(before, after, layout.GivePresent,
                () => layout.Character.TriggerAnimation(npc, CharacterEmotion.Happy, loop: true)));
        await HandleFriendshipLevelUpAsync(after, before.Points);
        // After a new level, or if the dialog was closed meanwhile, there is nothing left to
        // refresh. Otherwise the character goes back from its happy loop to the default one.
        if (Ended.IsCompleted) return;
        layout.Show(Current);
        layout.Character.TriggerAnimation(npc, CharacterEmotion.Default, loop: true);
    }

    async Task HandleFriendshipLevelUpAsync(Friendship friendship, int previousPoints)
    {
        if (Ended.IsCompleted || !CanLevelUp(friendship)) return;
        using var blocked = Block(InteractionBlockerOrigin.LevelUp);

        // Chests among the rewards wait for the level's screen.
        Containers.SetRandomResourceContainerResourceChangesListener(false);
        try
        {
            // A refusal leaves the dialog open at the old level. The finally block still runs and
            // turns the listener on again.
            if (await AskAsync(Friendships.Interactions.LevelUpFriendshipAsync(npc.Id)) is not { } raised) return;
            layout.Show(raised);
            // Takes the new level and points first, then the level before and the points from
            // before the greeting or present.
            await layout.LevelUp.ShowLevelUpAsync(raised.Level, raised.Points, friendship.Level, previousPoints, npc);
            Complete(true);
            // A level without an unlocked quest leaves the camera where it is.
            if (npc.TryGetFriendshipLevelDefinition(raised.Level)?.UnlockedQuest is { } quest)
                Get<IGameCamera>().FocusOnQuestGiver(quest.Value, out _);
        }
        finally
        {
            // The listener must be on again before the check for waiting chests, and also after a
            // failure.
            Containers.SetRandomResourceContainerResourceChangesListener(true);
            // A chest that the screen didn't come to mustn't wait for the next one.
            InBackground(Containers.CheckForAvailableRandomResourceContainerDrawsAsync);
        }
    }

    bool CanLevelUp(Friendship friendship) =>
        Friendships.RequirementChecker.AreAllRequirementsForNextLevelMet(friendship.Level, friendship.Points, npc);

    /// <summary>
    /// The gain is the difference of the points: from 40 to 55 it animates 15, starting at the
    /// given node.
    /// </summary>
    Task AnimateGainAsync(Friendship before, Friendship after, UiNode start, Action? landed = null) =>
        layout.Level.AnimateFriendshipPointGainAsync(
            before.Level, after.Level, after.Points, after.Points - before.Points, npc, start, landed);

    /// <summary>None if the server has refused; the player then reads why.</summary>
    async Task<Friendship?> AskAsync(Task<Friendship> command)
    {
        // Only a NetworkException becomes null. Cancellation passes through, so a sequence stops
        // when its dialog was destroyed during the request.
        try
        {
            var friendship = await command;
            UntilDestroyed.ThrowIfCancellationRequested();
            return friendship;
        }
        catch (NetworkException refusal)
        {
            Log.Warning<FriendshipDialog>(refusal.Message);
            var key = refusal.StatusCode == StatusCode.InvalidItemId ? "friendship.notWanted" : "refusals.other";
            Get<IFloatingTextService>().ShowText(layout.Main.WindowBounds.Center,
                LocalizerParams.CreateText(key, LocalizerParams.CreateText(npc.FirstNameLocalizationKey)));
            return null;
        }
    }

    /// <summary>
    /// The caller holds the result in a using, which lifts the block on every way out, early
    /// returns and exceptions included. An origin is in the set just once, so two runs of the same
    /// origin mustn't overlap: the first to end would free both.
    /// </summary>
    DisposeAction Block(InteractionBlockerOrigin origin)
    {
        interactionBlockers.Add(origin);
        ShowBlockers();
        return new(() =>
        {
            interactionBlockers.Remove(origin);
            ShowBlockers();
        });
    }

    /// <summary>
    /// Greeting and present leave the close button visible; a new level hides it. Complete comes
    /// before the level's block is lifted, so without the look at Ended the button would reappear
    /// on a dialog that is already closing.
    /// </summary>
    void ShowBlockers()
    {
        layout.IsBlocked = interactionBlockers.Count > 0;
        // From a new level, only its own button leads on.
        layout.CloseButton.Active =
            !Ended.IsCompleted && !interactionBlockers.Contains(InteractionBlockerOrigin.LevelUp);
    }
}
