/*
 * Covers two parts of the shop's offers: the evaluation of condition expressions, and the change
 * of an offer's looks for one test group. The second test writes a tiny content folder, loads it
 * once for each group and compares the two results, so it goes through the real loader.
 */
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Tests;

public class OfferTests
{
    /// <summary>
    /// Each number is an index into the list of results, here true, false, false. &amp;&amp; binds
    /// more tightly than ||, so the first case is true || (false &amp;&amp; false). A null stands
    /// for an expression that must be refused: an index past the end, an open bracket or a missing
    /// operator.
    /// </summary>
    [Theory]
    [InlineData("0 || 1 && 2", true)]
    [InlineData("(0 || 1) && 2", false)]
    [InlineData("0 && !2", true)]
    [InlineData("0 && 3", null)]
    [InlineData("(0", null)]
    [InlineData("0 1", null)]
    public void Conditions_are_joined_by_their_place(string expression, bool? expected)
    {
        if (expected is null) Assert.Throws<FormatException>(() => Evaluate());
        else Assert.Equal(expected, Evaluate());

        bool Evaluate() => ConditionExpression.Evaluate(expression, [true, false, false]);
    }

    [Fact]
    public void Only_its_test_group_sees_an_offer_in_another_way()
    {
        // Only three files are written, so loading must cope without the rest of the content.
        var folder = Directory.CreateTempSubdirectory("tidewood");
        File.WriteAllText(Path.Combine(folder.FullName, "resources.json"), """[{ "id": 2, "name": "gems" }]""");
        File.WriteAllText(Path.Combine(folder.FullName, "offers.json"), """
            [{
              "id": 1, "name": "pack", "pictures": ["small", "large"],
              "specifications": [{ "specificationId": 10 }, { "specificationId": 20 }, { "specificationId": 30 }],
              "displayOptions": {
                "displayCategory": "shopDialog", "tabIdentifier": "Gems",
                "spotlightOfferOptions": { "hudIconReference": "own" },
                "offerSpecificationBonusData": [{ "specificationId": 20 }, { "specificationId": 50 }],
              },
            }]
            """);
        // The override finds its offer through balancingId, which holds the offer's name. Its
        // group is written "Heroes" but loaded as "heroes", so case must not matter.
        File.WriteAllText(Path.Combine(folder.FullName, "offerOverrides.json"), """
            [{
              "id": 1, "name": "loud", "abTestName": "Heroes", "balancingId": "pack",
              "displayCategory": "hudSpotlight", "layout": "heroReward",
              "offerLayoutOverrides": [
                { "specificationId": 10, "offerImageReference": "unused" },
                { "specificationId": 20, "offerImageReference": "huge", "firstHeroReward": "gems" },
                { "specificationId": 50, "offerImageReference": "stray" },
              ],
            }]
            """);

        // ToList makes both loads happen now. Without it the query would run only in the
        // assertion, after the folder is gone.
        var looks = ((string[])["heroes", "default"]).Select(group => DesignData.Load(folder.FullName, group).Offers[0])
            .Select(offer =>
                (offer.DisplayOptions.TabIdentifier, offer.DisplayOptions.SpotlightOfferOptions.HudIconReference,
                    offer.UsesHeroRewards(20), Picture(offer, 10), Picture(offer, 30)))
            .ToList();
        folder.Delete(recursive: true);

        // With the override, the category is hudSpotlight: the tab is empty and the icon set; in
        // the shop dialog it is the other way round. Variant 10 keeps "small" in spite of its own
        // entry, while 30, which has no entry, shows the "huge" picture given for 20.
        Assert.Equal([("", "own", true, "small", "huge"), ("Gems", "", false, "small", "large")], looks);

        static string Picture(OfferType offer, int variant) =>
            offer.TryGetOfferAssetReference(variant, out var icon) ? icon : "";
    }
}
