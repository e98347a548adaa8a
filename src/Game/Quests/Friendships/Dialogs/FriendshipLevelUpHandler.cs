/*
 * Plays the screen of a new level from start to finish in ShowLevelUpAsync. The main dialog gives
 * way, the bar moves from the old values to the new ones, and the rewards pop up. After the player
 * confirms, containers among the rewards are opened, the rewards fly out and the resident's
 * conversation follows. The rewards are held back in the inventory service from the start until
 * the containers have been opened. Each instance is good for one showing, because its confirmation
 * can be completed only once.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>The screen of a new level: the bar rolls over, the rewards appear, and the resident has a word.</summary>
sealed class FriendshipLevelUpHandler : Column
{
    const float ShowSeconds = .35f;

    readonly UiNode mainDialog;
    readonly NpcCharacterDisplay character;
    readonly Confetti confetti;
    readonly FriendshipLevelDisplay levelDisplay = new(heartSize: 180) { Margin = new(45, 0) };
    readonly FriendshipLevelUpRewardDisplay rewards = new("friendship.rewards");
    /// <summary>
    /// A press during the animation is remembered, and the screen then closes as soon as the
    /// animation is over. TrySetResult makes further presses harmless.
    /// </summary>
    readonly TaskCompletionSource confirmed = new();

    /// <param name="mainDialog">Gives way to it, and stays hidden: the dialog closes afterwards.</param>
    public FriendshipLevelUpHandler(UiNode mainDialog, NpcCharacterDisplay character, Confetti confetti)
    {
        this.mainDialog = mainDialog;
        this.character = character;
        this.confetti = confetti;
        Active = false;
        Gather = Align.Center;
        Spacing = 42;
        Children =
        [
            new Localizer("friendship.newLevel") { Style = TextStyles.Tinted(Palette.Red, 66) },
            levelDisplay,
            rewards,
            new Button
            {
                Label = new Localizer("friendship.confirm"), Colors = Palette.Orange, MinWidth = 390,
                AlignX = Align.Center, Action = () => confirmed.TrySetResult(), Components = [Shortcut.MainButton()],
            },
        ];
    }

    public async Task ShowLevelUpAsync(int level, int points, int previousLevel, int previousPoints, NpcType npc)
    {
        var reached = npc.TryGetFriendshipLevelType(level)!;
        var closed = UntilDestroyed;
        // ToList takes the holds now. A lazy Select would take each one only in the loop of the
        // finally block, just to release it again.
        var heldBack = reached.LevelRewards.Select(Get<IPlayerInventoryService>().HoldBack).ToList();
        Vector2 start;
        try
        {
            await PlayAsync(level, points, previousLevel, previousPoints, npc);
            await confirmed.Task.WaitAsync(closed);
            // Measured while the screen is still active, for the pellets that start after it has
            // gone.
            start = rewards.WindowBounds.Center;
            Active = false;
            await OpenChestsAsync(reached);
        }
        finally
        {
            // Releases the holds also when the dialog is destroyed during the wait or a container
            // fails to open. The exception then goes on to the caller, and neither pellets nor
            // conversation follow.
            foreach (var reward in heldBack) reward.Dispose();
        }

        Get<IFlyingRewardPelletService>().DropPellets(reached.LevelRewards, start);
        await Get<IConversationService>().ShowConversationAsync(reached.LevelReachedConversation);
    }

    async Task PlayAsync(int level, int points, int previousLevel, int previousPoints, NpcType npc)
    {
        mainDialog.Active = false;
        Active = true;
        // Expects the level before the one whose rewards it shows: going from 1 to 2, it gets 1.
        rewards.Setup(previousLevel, npc);
        rewards.Opacity = 0;
        // The old values are the starting point from which the bar is animated below.
        levelDisplay.Setup(previousLevel, previousPoints, npc);
        character.TriggerAnimation(npc, CharacterEmotion.Happy, loop: true);
        Get<IAudioService>().Play("level-up");
        InBackground(confetti.PopAsync);
        await PopUpAsync(this);

        // Without a start node no pellet flies here; only the bar and the heart move.
        await levelDisplay.AnimateFriendshipPointGainAsync(previousLevel, level, points, points - previousPoints, npc);
        Get<IAudioService>().Play("collect");
        await PopUpAsync(rewards);
        // Settles on the final values, even if an animation was cut short.
        levelDisplay.Setup(level, points, npc);
    }

    /// <summary>
    /// Waits for the time the tween should take, not for the tween itself, so an interrupted one
    /// cannot hold up the sequence. Destroying the node cancels the wait.
    /// </summary>
    Task PopUpAsync(UiNode part)
    {
        part.Opacity = 1;
        Tween.Scale(part, 1, ShowSeconds, Ease.OutBack, from: .6f);
        return Stage.Loop.Delay(ShowSeconds, UntilDestroyed);
    }

    /// <summary>
    /// Opens containers one after another, each awaited: an amount of 2 means two draws. Other
    /// rewards fail the group check at once and are left to the pellets.
    /// </summary>
    async Task OpenChestsAsync(FriendshipLevel reached)
    {
        foreach (var (chest, amount) in reached.LevelRewards)
            for (var opened = 0; chest.Group == InventoryGroupType.Containers && opened < amount; opened++)
                await Get<IRandomResourceContainerService>().DrawFromRandomResourceContainerWithPelletDropsAsync(chest);
    }
}
