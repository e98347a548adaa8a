/*
 * Tests the checker that finds mistakes in content files before the game uses them. The shipped
 * content must pass; the other tests start from the small correct content of ContentFolderOnDisk,
 * write over a file or add one, and compare what ContentCheck.Run reports. A problem reads as
 * file, line and message, so moving a line in the sample JSON changes the expected text.
 */
using Kestrel.Tidewood.Design.Content;

namespace Kestrel.Tidewood.Design.Tests;

public class ContentCheckTests
{
    [Fact]
    public void The_shipped_content_has_no_mistakes() => Assert.Empty(ContentCheck.Run(ShippedContent.Folder));

    /// <summary>
    /// The tested quest "tried" is at level 1 unless its properties say otherwise. Flour needs the
    /// mill, which opens at level 2, so collecting it fits level 2 but not level 1. There is no
    /// second level of the mill to reach, and no recipe makes grain. "late" opens at level 2 and
    /// has a time limit, so waiting for it is wrong at level 1 and risky at level 2. A quest that
    /// waits for itself is never reached, and one that completes itself and loops would go on for
    /// ever.
    /// </summary>
    [Theory]
    [InlineData("""  "task": ["collectResource 2 flour"], "level": 2  """, null)]
    [InlineData("""  "task": ["collectResource 2 flour"]  """, "can't be done before level 2")]
    [InlineData("""  "task": ["haveBuildingLevelOfGroup 2 mill"], "level": 2  """, "can never be done")]
    [InlineData("""  "task": ["collectResource 2 grain"]  """, "can never be done")]
    [InlineData("""  "task": ["collectResource 2 mill"]  """, "is no kind, amount and subject")]
    [InlineData("""  "task": ["autoComplete"], "activationConditions": ["late"]  """, "comes after level 1")]
    [InlineData("""  "task": ["autoComplete"], "level": 2, "activationConditions": ["late"]  """, "may be withdrawn")]
    [InlineData("""  "task": ["autoComplete"], "activationConditions": ["tried"]  """, "out of reach")]
    [InlineData("""  "task": ["autoComplete"], "loopable": true  """, "for ever")]
    public void A_quest_must_be_reached_and_done_at_its_level(string properties, string? mistake)
    {
        using var content = new ContentFolderOnDisk();
        content["playerLevels.json"] =
            """[{ "id": 1, "name": "one", "level": 1 }, { "id": 2, "name": "two", "level": 2 }]""";
        // Writes over the default mill, which has no minimum level; without this, flour could be
        // had at level 1 and the second row would find no mistake.
        content["buildings.json"] = """
            [{ "id": 1, "name": "mill-1", "buildingGroupId": "mill",
               "constructionStates": { "requirements": { "minPlayerLevel": 2 } } }]
            """;
        content["featureUnlocks.json"] = """[{ "id": 12001, "name": "questBook" }]""";
        content["characters.json"] = """[{ "id": 1, "name": "ann" }]""";
        // A task starts with the goal, such as "collectResource", and not with the name of its
        // config.
        content["questTaskConfigs.json"] = """
            [{ "id": 1, "name": "talk", "goal": "autoComplete" },
             { "id": 2, "name": "collect", "goal": "collectResource", "anySubject": true },
             { "id": 3, "name": "upgrade", "goal": "haveBuildingLevelOfGroup", "anySubject": true }]
            """;
        // With two dollar signs, single braces are plain JSON and only the doubled ones insert the
        // properties.
        content["quests.json"] = $$"""
            [{ "id": 1, "name": "late", "character": "ann", "task": ["autoComplete"], "level": 2, "timeLimit": 60 },
             { "id": 2, "name": "tried", "character": "ann", {{properties}} }]
            """;

        // The folder has no texts for these quests, so reports of missing English texts are
        // expected and left out, as are problems in other files.
        var problems = ContentCheck.Run(content.Path).Select(problem => $"{problem}")
            .Where(problem => problem.StartsWith("quests.json") && !problem.Contains("English text")).ToList();

        // A null mistake means that no problem may remain; otherwise one must contain the text,
        // and further ones are allowed.
        if (mistake is null) Assert.Empty(problems);
        else Assert.Contains(problems, problem => problem.Contains(mistake));
    }

    /// <summary>
    /// Each row gives a file, its new text and the complete list of reports in order. A record may
    /// span lines, and a problem is reported at the line of the property: "productiontime" at 4,
    /// though its recipe begins at 3. An empty start takes away the grain, so flour can't be made;
    /// a mill that costs flour, which is made in that mill, puts both out of reach. Trim() is there
    /// because a raw string on one line can't end in a quote, so a space is added and cut off
    /// again.
    /// </summary>
    public static TheoryData<string, string, string[]> Mistakes => new()
    {
        {
            "recipes.json", """
            [
              { "id": 1, "name": "flour", "buildingGroupId": "mil", "cost": { "gold": 2 }, "reward": { "flour": "1" } },
              { "id": 2, "name": "flour", "hasConstantProduction": "yes", "recipeCategory": "finest",
                "productiontime": 5 },
              { "id": 2, "name": "bread" },
              { "name": "cake" },
            ]
            """,
            [
                """recipes.json:2: building group "mil" doesn't exist""",
                """recipes.json:2: item "gold" doesn't exist""",
                "recipes.json:2: a whole number belongs here",
                """recipes.json:3: the name "flour" is already taken""",
                "recipes.json:3: true or false belongs here",
                """recipes.json:3: "finest" is none of undefined, regular, fine, instant""",
                """recipes.json:4: "productiontime" means nothing here""",
                "recipes.json:5: Duplicated id values found: Id: 2, Name: bread and flour",
                "recipes.json:6: every record needs an id above 0 and a name",
            ]
        },
        {
            "recipes.json",
            "[\n{ \"id\": 1,\n  \"name\" }\n]",
            ["recipes.json:3: this isn't JSON: '}' is invalid after a property name. Expected a ':'."]
        },
        {
            "buildings.json",
            """[{ "id": 1, "name": "mill-1", "buildingGroupId": "mill", "constructionTime": -20 }]""",
            ["buildings.json:1: this can't be negative"]
        },
        {
            "buildings.json",
            """[{ "id": 1, "name": "mill-1", "buildingGroupId": "mill", "buildingLevel": 2 }]""",
            ["""buildings.json:1: this should be level 1 of "mill" """.Trim()]
        },
        {
            "texts/en.json", """
            {
              "resources.grain": "Grain", "resources.grain.description": "Grows.",
              "resources.flour": "Flour", "resources.flour.description": "",
              "buildingGroups.mill": "Mill", "buildingGroups.mill.description": "Turns.",
              "recipes.flour": "Flour",
              "recipes.bread": "Bread",
            }
            """,
            [
                """resources.json:3: the English text "resources.flour.description" is missing""",
                """texts/en.json:6: nothing shows "recipes.bread" """.Trim(),
            ]
        },
        {
            "buffs.json", """
            [
              { "id": 1, "name": "faster", "hideFromPlayer": true,
                "hierarchy": "buildingGroup",
                "hierarchyId": "buildings/mill-1" },
            ]
            """,
            ["buffs.json:4: buildingGroup needs one of buildingGroups"]
        },
        {
            "inventoryGroups.json",
            """[{ "id": 1, "name": "goods", "isLimited": true, "storageLimitReachedStrategy": "autoSell" }]""",
            ["inventoryGroups.json:1: nothing fits in here: a buff of the start must give it room"]
        },
        { "start.json", "{}", ["recipes.json:3: flour is out of reach: it needs grain"] },
        {
            "buildings.json", """
            [{ "id": 1, "name": "mill-1", "buildingGroupId": "mill",
                "constructionStates": { "costs": { "flour": 5 } } }]
            """,
            [
                "buildings.json:1: mill-1 is out of reach: it needs flour",
                "recipes.json:3: flour is out of reach: it needs mill-1",
            ]
        },
    };

    /// <summary>
    /// The lists must be equal, so a mistake may not drag further reports behind it, and the rest
    /// of the folder has to be free of mistakes.
    /// </summary>
    [Theory, MemberData(nameof(Mistakes))]
    public void Each_mistake_is_reported_at_its_line(string file, string text, string[] problems)
    {
        // The initializer runs after the constructor, so this text replaces the default file of
        // that name or adds a new one, as with buffs.json.
        using var content = new ContentFolderOnDisk { [file] = text };
        Assert.Equal(problems, ContentCheck.Run(content.Path).Select(problem => problem.ToString()));
    }

    /// <summary>
    /// Texts are found by step number, with a letter for each answer: the two answers of step 2
    /// need "2a" and "2b", and the latter is missing. Answers name the step to go on with, and 3
    /// lies beyond the two steps there are.
    /// </summary>
    [Fact]
    public void A_conversation_needs_its_texts_pictures_that_exist_and_steps_to_go_on_with()
    {
        // The texts in texts/en/talk.json join those of texts/en.json, which stays as it is.
        using var content = new ContentFolderOnDisk
        {
            ["characters.json"] = """[{ "id": 1, "name": "ann" }]""",
            ["texts/en/talk.json"] = """
                { "characters.ann": "Ann", "conversations.talk.1": "Hi", "conversations.talk.2": "Tea?",
                  "conversations.talk.2a": "Yes" }
                """,
            ["conversations.json"] = """
                [{ "id": 1, "name": "talk", "steps": [
                  "ann greeting",
                  { "says": "ann", "answers": [1, 3] },
                ] }]
                """,
        };

        Assert.Equal(
            [
                """conversations.json:1: the English text "conversations.talk.2b" is missing""",
                "conversations.json:2: Conversation talk uses character with invalid emotion (Greeting) at step 1 "
                    + "for character ann",
                "conversations.json:3: two steps from 1 to 2 belong here",
            ],
            ContentCheck.Run(content.Path).Select(problem => problem.ToString()));
    }

    /// <summary>
    /// Flour has no minimum level and so opens at level 1, while the recipe for its grain waits for
    /// level 2. The 10 grain of the start don't excuse this.
    /// </summary>
    [Fact]
    public void A_recipe_may_not_open_before_its_ingredients()
    {
        using var content = new ContentFolderOnDisk
        {
            ["recipes.json"] = """
                [
                  { "id": 1, "name": "flour", "buildingGroupId": "mill", "cost": { "grain": 2 } },
                  { "id": 2, "name": "grain", "buildingGroupId": "mill", "reward": { "grain": 1 },
                    "requirements": { "minPlayerLevel": 2 } },
                ]
                """,
        };

        // Looks for one report among possibly several, since the new grain recipe has no English
        // text either.
        Assert.Contains(
            "recipes.json:2: this opens at level 1, but grain only at level 2",
            ContentCheck.Run(content.Path).Select(problem => problem.ToString()));
    }

    [Fact]
    public void Icons_and_models_must_exist_where_they_are_known()
    {
        using var content = new ContentFolderOnDisk
        {
            ["buildings.json"] = """[{ "id": 1, "name": "mill-1", "buildingGroupId": "mill", "view": "mill/1" }]""",
        };
        // The first set holds the known icons, the second the known models. The mill's icon and
        // flour's are there, so grain's is missed, and with no models at all "mill/1" can't be
        // found. Without this argument, as in the other tests, art isn't reported.
        var art = new ContentArt(new HashSet<string> { "building-mill", "flour" }, new HashSet<string>());
        Assert.Equal(
            ["buildings.json:1: model \"mill/1\" doesn't exist", "resources.json:2: icon \"grain\" doesn't exist"],
            ContentCheck.Run(content.Path, art).Select(problem => problem.ToString()));
    }

    /// <summary>
    /// Loading runs into the same mistake as the checker and throws, with the report's file, line
    /// and text as the message.
    /// </summary>
    [Fact]
    public void The_game_refuses_content_with_mistakes()
    {
        using var content = new ContentFolderOnDisk { ["start.json"] = """{ "items": { "gold": 10 } }""" };
        var error = Assert.Throws<ContentException>(() => DesignData.Load(content.Path));
        Assert.Equal("""start.json:1: item "gold" doesn't exist""", error.Message);
    }
}
