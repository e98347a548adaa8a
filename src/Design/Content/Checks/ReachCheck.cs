/*
 * Follows what the player has as a set of plain names. Run fills the set with what Start and
 * GivenElsewhere hand out, then takes in rounds the steps whose needs are all in it and adds their
 * gains, until a round finds none. Of the steps left over, it reports those that hold up the
 * others. Needs and gains meet only if their texts are equal, so both must be written through the
 * same helpers, such as Name, Quest and Level.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>
/// Simulates play from the start until nothing new unlocks. What stays unreachable needs itself, or something nobody
/// gives. Rewards of events, deals and the like are taken as given.
/// </summary>
sealed class ReachCheck(DesignData design)
{
    /// <summary>Something that a player does once. Needs and gains are names of things.</summary>
    sealed record Step(object Record, string Name, IEnumerable<string> Needs, IEnumerable<string> Gains);

    public static void Run(DesignData design, ContentReport report)
    {
        var check = new ReachCheck(design);
        var reached = check.Start().Concat(report.Places.Objects.SelectMany(check.GivenElsewhere)).ToHashSet();
        var waiting = check.Steps().ToList();
        // ToHashSet settles the round before its gains are added, so a step opened by them waits
        // for the next round. Each round removes the steps it took, so the loop comes to an end.
        while (waiting.Where(step => step.Needs.All(reached.Contains)).ToHashSet() is { Count: > 0 } next)
        {
            reached.UnionWith(next.SelectMany(step => step.Gains));
            waiting.RemoveAll(next.Contains);
        }

        // A step that only waits for another blocked step is not reported, unless they form a cycle.
        var promised = waiting.SelectMany(step => step.Gains).Concat(reached).ToHashSet();
        // If a building needs wood that nobody gives, and a recipe needs that building, only the
        // building is a culprit. If two quests need each other, each need is promised by the
        // other, there are no culprits, and both are reported.
        var culprits = waiting.Where(step => !step.Needs.All(promised.Contains)).ToList();
        // A step still waiting has at least one need that isn't reached, so First finds one.
        foreach (var step in culprits.Count > 0 ? culprits : waiting)
            report.If(true, step.Record, "Name",
                $"{step.Name} is out of reach: it needs {step.Needs.First(need => !reached.Contains(need))}");
    }

    /// <summary>
    /// Buildings that stand at the start give their gains without their own needs being asked for.
    /// </summary>
    IEnumerable<string> Start() =>
    [
        Level(design.Start.Level),
        .. Names(design.Start.Items),
        .. from ground in design.Start.Grounds
           from start in ground.Buildings
           from gain in Gains(design.Buildings[start.Building])
           select gain,
    ];

    /// <summary>
    /// Player levels form a chain in which each needs the one before, and the buildings of a group
    /// do the same. Amounts play no part: an item gained once meets each need for it. A quest needs
    /// its own level, the quests it waits for, the story quests its tasks name, and the items of
    /// its tasks.
    /// </summary>
    IEnumerable<Step> Steps() =>
    [
        .. design.PlayerLevels.Where(level => level.Level > design.Start.Level).Select(level => new Step(
            level, Level(level.Level),
            [Level(level.Level - 1), .. Needs(level.Requirements)],
            [Level(level.Level), .. Names(level.Rewards), .. Names(level.InboxRewards)])),
        .. design.Buildings.Select(building => new Step(
            building, building.Name,
            [
                .. Needs(building.ConstructionStates.Requirements),
                .. Names(building.ConstructionStates.Costs),
                .. design.Levels.Before(building) is { } before ? [before.Name] : Array.Empty<string>(),
            ],
            Gains(building))),
        .. design.Recipes.Select(recipe => new Step(
            recipe, recipe.Name,
            [.. Needs(recipe.Requirements), .. Names(recipe.Cost), MadeIn(recipe)],
            Names([.. recipe.Reward, .. recipe.PremiumReward]))),
        .. design.FeatureUnlocks.Select(feature => new Step(
            feature, feature.Name, Needs(feature.Requirements), Names(feature.Rewards))),
        .. design.Quests.Select(quest => new Step(
            quest, Quest(quest.Id),
            [
                Level(Math.Max(quest.Level, design.Start.Level)),
                .. Needs(quest.Requirements),
                // Of alternatives, the first is followed.
                .. quest.ActivationConditions.Take(quest.LogicOperatorActivation == LogicOperator.Or ? 1 : int.MaxValue)
                    .Select(Quest),
                .. quest.Task.Where(task => task.BalancingId is { List: QuestLists.Story })
                    .Select(task => Quest(task.Subject(design.Quests)!.Id)),
                .. quest.Task.Select(task => task.Item).OfType<InventoryItemData>().Select(Name),
            ],
            [Quest(quest.Id), .. Names(quest.Reward)])),
    ];

    /// <summary>
    /// Takes the first building of the group that is high enough. If there is none, the text names
    /// a level that no building gives, so the recipe stays out of reach and the report says why.
    /// </summary>
    string MadeIn(RecipeType recipe) =>
        design.Levels.Of(recipe.BuildingGroupId)
            .FirstOrDefault(building => building.BuildingLevel >= recipe.MinBuildingLevel)?.Name
        ?? $"level {recipe.MinBuildingLevel} of {design.BuildingGroups[recipe.BuildingGroupId].Name}";

    IEnumerable<string> Gains(BuildingType building) =>
    [
        building.Name,
        .. from state in new[] { building.ConstructionStates, building.FinishStates }
           from amount in state.Rewards.Concat(state.Effects.EffectResources)
           where amount.Amount > 0
           select Name(amount.Item),
    ];

    /// <summary>
    /// A level below the start is raised to it, because no step gives the lower ones: with a start
    /// at level 5, a need for level 2 becomes "player level 5".
    /// </summary>
    IEnumerable<string> Needs(Requirements? requirements) =>
        Names(requirements?.CurrentResourceState ?? [])
            .Prepend(Level(Math.Max(requirements?.MinPlayerLevel ?? 1, design.Start.Level)));

    /// <summary>
    /// GivenElsewhere passes over these types. What levels, buildings, recipes, features and quests
    /// give is gained in Steps, and would seem free from the start if it were counted there as
    /// well.
    /// </summary>
    static readonly HashSet<Type> Played =
    [
        typeof(BuildingEffects), typeof(BuildingGroundType), typeof(BuildingPhase), typeof(Constants),
        typeof(Expansion), typeof(FeatureUnlockType), typeof(PlayerLevelType), typeof(QuestTask), typeof(RecipeType),
        typeof(Requirements), typeof(StartState), typeof(StoryQuestType),
    ];

    /// <summary>
    /// Takes the items found in the properties of the other objects as given. A property with
    /// "Cost" in its name is left out, since it tells what the player pays, and so are items
    /// themselves.
    /// </summary>
    IEnumerable<string> GivenElsewhere(object part) =>
        from property in part.GetType().GetProperties()
        where !Played.Contains(part.GetType()) && part is not IItem && !property.Name.Contains("Cost")
        from name in property.GetValue(part) switch
        {
            InventoryItemData item => [Name(item)],
            ItemTransaction amount => [Name(amount.Item)],
            IReadOnlyList<ItemTransaction> amounts => Names(amounts),
            _ => Array.Empty<string>(),
        }
        select name;

    IEnumerable<string> Names(IEnumerable<ItemTransaction> amounts) => amounts.Select(amount => Name(amount.Item));
    /// <summary>
    /// An item that isn't found goes by its own text, so a need and a gain of it still match.
    /// </summary>
    string Name(InventoryItemData item) => design.Items.Find(item)?.Name ?? item.ToString();
    string Quest(Id<StoryQuestType> id) => $"the quest {design.Quests[id].Name}";
    static string Level(int level) => $"player level {level}";
}
