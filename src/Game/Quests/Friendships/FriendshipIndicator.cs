/*
 * Draws a heart with the friendship's level and decides whether it calls for attention. UpdateData
 * stores the resident and the friendship, then SetCallToActionStatus works out the text, the
 * height, the glow and the beat from them. The same step runs again when the node is enabled and
 * when the player's level changes, because a level requirement can be met without any change to
 * the friendship.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>
/// The friendship's level over a resident. It glows and beats while there is something to do, and takes no more room
/// from what can be pressed beside it than is seen.
/// </summary>
sealed class FriendshipIndicator : UiNode, IFriendshipDataView
{
    const float HeartSize = 69;

    readonly FriendshipLevelDisplay levelDisplay = new(HeartSize);
    readonly SunRays glow = new(180) { IgnoresLayout = true, Active = false };
    readonly Localizer levelUpText = new("friendship.levelUp")
    {
        Style = TextStyles.On(Palette.Orange, 30), MaxLines = 1, Active = false, Margin = new(-36, 0),
    };

    /// <summary>
    /// Null until the first UpdateData that finds the resident in the design data.
    /// </summary>
    NpcType? npc;
    Friendship data;
    Tween? callToAction;

    public FriendshipIndicator()
    {
        Width = 135;
        Children = [glow, new Column { Gather = Align.End, Children = [levelUpText, levelDisplay] }];
    }

    public void UpdateData(Id<NpcType> id, Friendship friendship)
    {
        if (Get<IBalancingDataService>().Current.Npcs.Find(id) is not { } known)
        {
            Log.Error<FriendshipIndicator>($"Could not find balancing asset for npc id: {id.Value}");
            return;
        }

        (npc, data) = (known, friendship);
        levelDisplay.Setup(data.Level, data.Points, npc);
        SetCallToActionStatus();
    }

    /// <summary>
    /// Catches up on data that came while the node was disabled, since SetCallToActionStatus does
    /// nothing then.
    /// </summary>
    protected override void OnEnabled()
    {
        Listen<PlayerLevelChangedEvent>(_ => SetCallToActionStatus());
        SetCallToActionStatus();
    }

    void SetCallToActionStatus()
    {
        if (npc is null || !data.Available || !IsEnabled) return;
        var rules = Get<IFriendshipServiceRequirementChecker>();
        // The points are tested before the greeting's are added. A resident with 0 points, a
        // greeting worth 10 and a next level at 10 therefore glows for the greeting, but doesn't
        // show the text yet.
        levelUpText.Active = data.Points > 0 && rules.AreAllRequirementsForNextLevelMetAfterGreeting(data, npc);
        // The heart alone is 69 high, and the text above it brings the node to 111.
        Height = levelUpText.Active ? 111 : HeartSize;
        glow.Active = levelUpText.Active || rules.IsGreetingAvailable(data, npc);
        // The rays' centre lies 35 short of the height in both cases: at 34 when the node is 69
        // high, at 76 when it is 111.
        glow.Arrange(new(-55, Height.Value - 125, 180, 180)); // The heart is its middle.
        // A killed beat can stop anywhere between 1 and 1.12, so the scale is put back by hand.
        // While the glow lasts, a running beat is left alone, or each update would start it
        // afresh.
        if (!glow.Active)
        {
            callToAction?.Kill();
            levelDisplay.Scale = Vector3.One;
        }
        else if (callToAction is not { IsActive: true })
            callToAction = Tween.Scale(levelDisplay, 1.12f, .5f, Ease.InOutSine, from: 1).Repeat(backAndForth: true);
    }
}
