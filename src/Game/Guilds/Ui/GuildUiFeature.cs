using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>The dialogs of membership: finding, founding, joining and running a guild.</summary>
sealed class GuildUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new GuildDialogs());
        game.Service(new GuildErrorDialogHelper());
        game.Service(new GuildInvitationDialogHelper());
        game.Hud(HudPlace.BottomLeft, 20, () => new GuildHudButton(),
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Guild));
        foreach (var ground in game.Options.Design.BuildingGrounds.Where(ground => ground.IsGuildOwned))
            game.HudOverlay(() => CreateLevel(game, ground.Id));
        game.QuestGuidance(new("guild", guidance =>
        {
            var guilds = guidance.Get<IGuildService>();
            Guard.InBackground(() => guilds.OpenGuildDialogAsync(GuildDialogTabType.Automatic));
            return Task.FromResult(true);
        }));
        new GuildUiScenes(game).Add();
    }

    /// <summary>The guild's level, below the top bar while the camera is over its island.</summary>
    static GuildLevelDisplay CreateLevel(GameSetup game, Id<BuildingGroundType> island)
    {
        var level = new GuildLevelDisplay(game.Options.Design.Guild.Experience)
        {
            AlignX = Align.Center, AlignY = Align.Start, Margin = new(0, 132, 0, 0),
        };
        new ConditionList(
            TrueWhen.AllAreTrue, game.Get<GuildConditions>().PlayerInGuildCondition(),
            new IslandViewCondition(game.Stage, island),
            new TidewoodFlagCondition(game.Stage, FlagEquality.NotSet, TidewoodFlag.Visiting))
            .Watch(isInView => level.Active = isInView);
        return level;
    }
}
