using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>Experience makes levels, and levels open the game piece by piece.</summary>
sealed class LevelFeature(
    DesignData design, Clock clock, GroundFeature grounds, RequirementChecker requirements, ResearchFeature research,
    InboxFeature inbox) : Feature
{
    public override HookOrder Order => HookOrder.Possessions;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        [.. StartFeatures, .. SkinsOfPastLevels, new($"experience of the level, {AllExperience}", CatchUpWithLevel)];

    /// <summary>Changes with the levels, so that everybody catches up again.</summary>
    long AllExperience => design.PlayerLevels
        .SelectMany(level => level.Requirements?.CurrentResourceState ?? []).Sum(held => held.Amount);

    IEnumerable<SetUpStep<Player>> StartFeatures => design.Start.Features.Distinct().Select(feature =>
        new SetUpStep<Player>($"feature {feature.Value}", player => player.Get<ProgressState>().Features.Add(feature)));

    /// <summary>Whoever reached a level before its skin existed gets the skin all the same.</summary>
    IEnumerable<SetUpStep<Player>> SkinsOfPastLevels =>
        from level in design.PlayerLevels
        from reward in level.Rewards
        where reward.Item.Group == InventoryGroupType.Skins
        select new SetUpStep<Player>($"skin {reward.Item.Id}", player =>
        {
            if (player.Profile.Level >= level.Level) player.Inventory.Earn([reward]);
        });

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.FeatureId.Add(player.Get<ProgressState>().Features.Select(feature => feature.Value));

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state) =>
        state.FeatureId.Add(player.Get<ProgressState>().Features.Select(feature => feature.Value));

    public override IEnumerable<Id<BuffType>> Buffs(Player player) =>
        design.PlayerLevels.Where(level => level.Level <= player.Profile.Level).SelectMany(level => level.BuffId);

    /// <summary>Whoever reached a level when it took less experience goes on from its start.</summary>
    void CatchUpWithLevel(Player player)
    {
        var level = design.PlayerLevels.FirstOrDefault(level => level.Level == player.Profile.Level);
        player.Inventory.Earn((level?.Requirements?.CurrentResourceState ?? []).MissingFrom(player.Inventory));
    }

    [Command(CommandCode.PlayerLevelUp)]
    PlayerLevelUpResponse LevelUp(Player player, PlayerLevelUpRequest request)
    {
        var next = design.PlayerLevels.FirstOrDefault(level => level.Level == player.Profile.Level + 1)
            ?? throw new Refused(StatusCode.MaxLevelReached);
        requirements.Require(player, next.Requirements);
        player.Profile.Level = next.Level;
        player.Inventory.Earn(next.Rewards);
        if (next.InboxRewards.Count > 0)
            inbox.Send(player.Id, Letter.FromTexts("letters.levelGift") with { Attachments = next.InboxRewards });
        player.Report(new LevelReached(next.Level));
        return new()
        {
            PlayerLevel = next.Level,
            BuffId = { next.BuffId.Select(buff => buff.Value) },
            Category = { research.Categories(player) },
        };
    }

    /// <summary>Rewards come once, however often a client asks.</summary>
    [Command(CommandCode.UnlockFeature)]
    UnlockFeatureResponse Unlock(Player player, UnlockFeatureRequest request)
    {
        var type = design.FeatureUnlocks.Find(new(request.FeatureId)) ?? throw new Refused(StatusCode.InvalidFeatureId);
        var features = player.Get<ProgressState>().Features;
        if (!features.Contains(type.Id))
        {
            requirements.Require(player, type.Requirements);
            features.Add(type.Id);
            player.Inventory.Earn(type.Rewards);
            player.Report(new FeatureUnlocked(type.Id));
        }
        var response = new UnlockFeatureResponse { FeatureId = type.Id.Value };
        grounds.OpenWith(player, type.Id, response);
        response.Building.Add(type.Buildings.Select(building => grounds.Give(player, building).ToParam(clock.Now)));
        return response;
    }
}
