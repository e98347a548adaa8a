/*
 * Starts, opens and extends the grounds a player can build on, all kept in the player's island
 * state. Set-up steps and features that unlock both end in AddStartGround, which adds a ground
 * once, with its opening items and start buildings. Two commands then make it grow: one buys a
 * piece of land, the other raises the level. Both look the ground up first, check the design
 * rules, and only then change the state, report a fact and answer with the whole ground. Other
 * code reads levels and buffs through LevelOf and Buffs.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>The player's grounds grow, piece by piece and level by level.</summary>
sealed class GroundFeature(
    DesignData design, Clock clock, Cashier cashier, BuildingFeature buildings, RequirementChecker requirements)
    : Feature, IGroundLevels
{
    public override HookOrder Order => HookOrder.Island;

    /// <summary>
    /// One step for each start ground, named by its id so that the steps can be told apart. Running
    /// one for a player who has the ground changes nothing, as AddStartGround returns early.
    /// </summary>
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => design.Start.Grounds.Select(start =>
        new SetUpStep<Player>($"ground {start.Ground.Value}", player => AddStartGround(player, start)));

    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        state.BuildingGround.Add(player.Island.Grounds.Select(ground => ground.ToParam()));
        state.Island.Add(player.Island.Grounds.Select(ground => ground.ToNameParam()));
    }

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state)
    {
        state.BuildingGround.Add(player.Island.Grounds.Select(ground => ground.ToParam()));
        state.Island.Add(player.Island.Grounds.Select(ground => ground.ToNameParam()));
    }

    /// <summary>
    /// A ground whose type the design no longer finds adds no buffs instead of failing. Two grounds
    /// with the same buff yield it twice.
    /// </summary>
    public override IEnumerable<Id<BuffType>> Buffs(Player player) =>
        player.Island.Grounds.SelectMany(ground => design.BuildingGrounds.Find(ground.Type)?.Opening.Buffs ?? []);

    public int? LevelOf(Player player, Id<BuildingGroundType> ground) => player.Island.FindGround(ground)?.Level;

    /// <summary>
    /// Gives the player the islands that open with a feature, and tells of them. Those of guilds and events aren't
    /// to be had this way.
    /// </summary>
    public void OpenWith(Player player, Id<FeatureUnlockType> feature, UnlockFeatureResponse response)
    {
        foreach (var type in design.BuildingGrounds)
        {
            // A null RelatedEventId is required, so a ground tied to an event is passed over even
            // while its feature matches.
            if (type.UnlockFeatureId != feature || type.IsGuildOwned || type.RelatedEventId != null)
                continue;
            // Has to be read before the next call, after which the ground is there either way.
            var isNew = player.Island.FindGround(type.Id) is null;
            AddStartGround(player, type.AsOpened);
            // Collected after the ground is added, so the start buildings just put up are among
            // them.
            var standing = player.Island.Buildings.Where(building => building.Ground == type.Id).ToList();
            response.BuildingGround.Add(player.Island.Ground(type.Id.Value).ToParam());
            response.Building.Add(standing.Select(building => building.ToParam(clock.Now)));
            // A ground the player had already is still told with its buildings, but its buffs are
            // not announced as new again.
            if (isNew)
                response.BuffId.Add(type.Opening.Buffs
                    .Concat(standing.SelectMany(building => buildings.EffectsOf(building).EffectBuffs))
                    .Select(buff => buff.Value));
        }
    }

    /// <summary>The player's one building of that kind beside the grid. It is put there if it isn't yet.</summary>
    public Building Give(Player player, Id<BuildingType> type) =>
        player.Island.Buildings.Find(building => building.Type == type)
        ?? buildings.Add(player, type, design.Buildings[type].IslandTypeId ?? design.BuildingGrounds[0].Id);

    [Command(CommandCode.UnlockExpansion)]
    UnlockExpansionResponse Unlock(Player player, UnlockExpansionRequest request)
    {
        var ground = player.Island.Ground(request.BuildingGroundId);
        var type = design.BuildingGrounds[ground.Type];
        // The place is judged against the pieces already owned, before anything is paid.
        if (!type.Layout.IsExpansionPurchasable(request.ClientId, ground.Expansions))
            throw new Refused(StatusCode.InvalidClientId);
        // Price and requirements go by how many pieces are owned, not by the place chosen: with 3
        // owned, this asks for the 4th. Null means that the ground has no further piece to sell.
        var next = type.GetExpansionType(ground.Expansions.Count + 1)
            ?? throw new Refused(StatusCode.BuildingGroundNotExpandable);
        foreach (var required in next.Requirements)
            requirements.Require(player, required);
        cashier.Pay(player, next.Cost, request.MissingItem);
        // Appended at the end because the position in the list is the piece's id: the 4th entry is
        // told as ExpansionId 4. Sorting or removing entries would renumber the others.
        ground.Expansions.Add(request.ClientId);
        player.Report(new ExpansionUnlocked(ground.Type));
        return new() { BuildingGround = ground.ToParam() };
    }

    /// <summary>Every piece has had its place since it was bought, so this tells it and moves nothing.</summary>
    [Command(CommandCode.MoveExpansion)]
    MoveExpansionResponse Move(Player player, MoveExpansionRequest request)
    {
        var ground = player.Island.Ground(request.BuildingGroundId);
        return request.ExpansionId > 0 && request.ExpansionId <= ground.Expansions.Count
            ? new() { BuildingGround = ground.ToParam() }
            : throw new Refused(StatusCode.InvalidExpansionId);
    }

    [Command(CommandCode.BuildingGroundLevelUp)]
    BuildingGroundLevelUpResponse LevelUp(Player player, BuildingGroundLevelUpRequest request)
    {
        var ground = player.Island.Ground(request.BuildingGroundId);
        // Levels are taken one at a time: a ground at level 1 looks only for level 2, and is
        // refused if the design has none. Nothing is paid here; the requirements are the only
        // gate.
        var next = design.IslandLevels.Where(levels => levels.BuildingGroundId == ground.Type)
            .SelectMany(levels => levels.Levels).FirstOrDefault(level => level.Level == ground.Level + 1)
            ?? throw new Refused(StatusCode.MaxLevelReached);
        requirements.Require(player, next.Requirements);
        ground.Level++;
        player.Inventory.Earn(next.Rewards);
        // Reported after the increment, so the fact carries the level reached.
        player.Report(new GroundLevelReached(ground.Type, ground.Level));
        return new() { BuildingGround = ground.ToParam() };
    }

    /// <summary>Does nothing if the player has that ground.</summary>
    public void AddStartGround(Player player, StartGround start)
    {
        if (player.Island.FindGround(start.Ground) != null)
            return;
        // The expansions are copied into a list of the player's own, so a later purchase can't
        // alter the design data that other players start from.
        var ground = new Ground { Type = start.Ground, Level = start.Level, Expansions = [.. start.Expansions] };
        // Listed before its buildings are added, so that a lookup of the ground during that step
        // finds it.
        player.Island.Grounds.Add(ground);
        player.Inventory.Adjust(design.BuildingGrounds[start.Ground].Opening.Items);
        buildings.AddStartBuildings(player, start);
    }
}
