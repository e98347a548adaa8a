/*
 * Tests how content files become DesignData: names resolved to records, lists spread over files,
 * test groups, fingerprints, building levels and level-up unlocks. xUnit makes a new instance for
 * each test, so each starts with its own fresh ContentFolderOnDisk, changes some files and then
 * loads the folder. Files must be written before the load that is meant to see them.
 */
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Tests;

public sealed class ContentTests : IDisposable
{
    readonly ContentFolderOnDisk content = new();

    public void Dispose() => content.Dispose();

    [Fact]
    public void Files_name_records_and_items_instead_of_numbers()
    {
        var design = DesignData.Load(content.Path);

        // The file names the group "mill" and the item "grain"; the loaded recipe holds ids that
        // lead back to them. Runes have no file here and come out as an empty list.
        var flour = design.Recipes["flour"];
        Assert.Equal("mill", design.BuildingGroups[flour.BuildingGroupId].Name);
        Assert.Equal([new(design.Resources["grain"].Item, 2)], flour.Cost);
        Assert.Equal("resources.grain", design.NameKey(design.Items.Find(flour.Cost[0].Item)!));
        Assert.Empty(design.Runes);
    }

    /// <summary>
    /// Records of buildings/towers.json follow those of buildings.json in the same list.
    /// </summary>
    [Fact]
    public void A_list_may_be_spread_over_a_folder()
    {
        content["buildings/towers.json"] = """[{ "id": 2, "name": "tower-1", "buildingGroupId": "mill" }]""";
        Assert.Equal(["mill-1", "tower-1"], DesignData.Load(content.Path).Buildings.Select(building => building.Name));
    }

    [Fact]
    public void A_test_group_replaces_whole_records_for_itself_alone()
    {
        // The record has the id and name of the default mill, so it takes that one's place instead
        // of adding a second.
        content["groups/slow/buildings.json"] =
            """[{ "id": 1, "name": "mill-1", "buildingGroupId": "mill", "constructionTime": 90 }]""";

        // Loads anew on each call. "Slow" shows that case doesn't matter, "slower" that an unknown
        // group gets the default content, and the last "default" that loading a group leaves the
        // others unchanged.
        int Time(string group) => DesignData.Load(content.Path, group).Buildings["mill-1"].ConstructionTime;
        Assert.Equal(
            [20, 90, 90, 20, 20], [Time("default"), Time("slow"), Time("Slow"), Time("slower"), Time("default")]);
    }

    [Fact]
    public void Other_prices_make_another_edition_but_other_line_ends_do_not()
    {
        const string start = "{\n  \"items\": { \"grain\": 10 }\n}";
        Assert.Equal(FingerprintWith(start), FingerprintWith(start.ReplaceLineEndings("\r\n")));
        Assert.NotEqual(FingerprintWith(start), FingerprintWith(start.Replace("10", "11")));

        // Writes over the same start.json each time, so the fingerprints differ by that text
        // alone.
        string FingerprintWith(string text)
        {
            content["start.json"] = text;
            return DesignData.Load(content.Path).Fingerprint;
        }
    }

    /// <summary>
    /// The buff applies to mill-2 alone: flour takes 60 in mill-1 and 60 × 0.75 = 45 in mill-2.
    /// Bran needs building level 2, so it is missing from the first list, and without a production
    /// time it shows 0 in the second.
    /// </summary>
    [Fact]
    public void Recipes_change_with_the_level_of_their_building()
    {
        content["buildings.json"] = """
            [
              { "id": 1, "name": "mill-1", "buildingGroupId": "mill" },
              { "id": 2, "name": "mill-2", "buildingGroupId": "mill", "buildingLevel": 2 },
            ]
            """;
        content["recipes.json"] = """
            [
              { "id": 1, "name": "flour", "buildingGroupId": "mill", "productionTime": 60,
                "buildingLevelRecipeBuff": ["faster"] },
              { "id": 2, "name": "bran", "buildingGroupId": "mill", "minBuildingLevel": 2 },
            ]
            """;
        content["buffs.json"] = """
            [{
              "id": 1, "name": "faster", "hierarchy": "building", "hierarchyId": "buildings/mill-2",
              "context": "production", "target": "time", "factorMultiplication": 0.75,
            }]
            """;
        var design = DesignData.Load(content.Path);

        var small = design.Buildings["mill-1"];
        // After() gives the next level of the same building group, here mill-2.
        var large = design.Levels.After(small)!;
        Assert.Equal([60], design.Levels.Recipes(small.Id).Select(recipe => recipe.ProductionTime));
        Assert.Equal([45, 0], design.Levels.Recipes(large.Id).Select(recipe => recipe.ProductionTime));
    }

    /// <summary>
    /// Level 2 raises the limit of mills from 1 to 3, which counts as 2 more of something known and
    /// so gets no badge. The bakery opens at level 2 and takes bread with it; both are new and have
    /// no amount. Grain is the level's reward of 5. Flour is absent because its mill was open
    /// before.
    /// </summary>
    [Fact]
    public void A_level_lists_all_that_it_opens()
    {
        content["playerLevels.json"] = """
            [
              { "id": 1, "name": "level-1", "level": 1 },
              { "id": 2, "name": "level-2", "level": 2, "rewards": { "grain": 5 } },
            ]
            """;
        content["buildingGroups.json"] = """
            [
              { "id": 1, "name": "mill", "maxAmount": [{ "amount": 1 }, { "playerLevel": 2, "amount": 3 }] },
              { "id": 2, "name": "bakery" },
            ]
            """;
        content["buildings.json"] = """
            [
              { "id": 1, "name": "mill-1", "buildingGroupId": "mill" },
              { "id": 2, "name": "bakery-1", "buildingGroupId": "bakery",
                "constructionStates": { "requirements": { "minPlayerLevel": 2 } } },
            ]
            """;
        content["recipes.json"] = """
            [
              { "id": 1, "name": "flour", "buildingGroupId": "mill" },
              { "id": 2, "name": "bread", "buildingGroupId": "bakery" },
            ]
            """;
        var unlocks = DesignData.Load(content.Path).GetLevelUpUnlockData(2);
        Assert.Equal(
            [
                ("buildingGroups.mill", 2, false), ("buildingGroups.bakery", 0, true),
                ("recipes.bread", 0, true), ("resources.grain", 5, false),
            ],
            unlocks.Select(unlock => (unlock.NameKey, (int)unlock.RewardAmount, unlock.ShouldShowNewBadge)));
    }
}
