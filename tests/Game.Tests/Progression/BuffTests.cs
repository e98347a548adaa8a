using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio.Music;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class BuffTests : IDisposable
{
    static readonly DesignData Design = new()
    {
        InventoryGroups = [new() { Id = InventoryGroupType.Goods, Name = "goods", IsLimited = true }],
        Buffs = [Room(1, 50), Room(2, 25)],
        FeatureUnlocks = TestIsland.Design.FeatureUnlocks,
    };

    readonly ScriptedGame game = new(Design);
    readonly List<long?> limits = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_grant_counts_and_ends_alone()
    {
        game.Get<IPlayerInventoryService>().Limit(InventoryGroupType.Goods).Watch(limits.Add);
        game.Enter(new() { BuffId = { 1, 2 } });
        game.Receive(new UnlockFeatureResponse { BuffId = { 2 } });
        var festival = game.Get<IBuffService>().Grant([new(2)]);
        game.Receive(new UpgradeBuildingResponse { RemovedBuffId = { 2 } });
        game.Enter(new() { BuffId = { 1 } });
        festival.Dispose();
        Assert.Equal([0, 75, 100, 125, 100, 75, 50], limits);
    }

    [Theory]
    [InlineData(.1, null, 0, 0, BuffTarget.Cost, "+10%")]
    [InlineData(-.25, null, 0, 0, BuffTarget.Cost, "−25%")]
    [InlineData(0, .9, 0, 0, BuffTarget.Cost, "−10%")]
    [InlineData(0, 1.5, 0, 0, BuffTarget.Reward, "+50%")]
    [InlineData(0, null, 25, 0, BuffTarget.InventoryGroup, "+25")]
    [InlineData(0, null, 0, -300, BuffTarget.Time, "−5 min")]
    public void A_bonus_says_what_it_changes(
        double factorAddition, double? factorMultiplication, double addition, double onTop, BuffTarget target,
        string expected)
    {
        var buff = new BuffType
        {
            FactorAddition = factorAddition, FactorMultiplication = factorMultiplication,
            Addition = addition, OnTop = onTop, Target = target,
        };
        var text = BuffVisualsHelper.GetLocalizerParamsForBuff(buff);
        Assert.Equal(expected, game.Get<ILocalizationService>().Localize(text).Text);
    }

    static BuffType Room(int id, double amount) => new()
    {
        Id = new(id), Context = BuffContext.StorageLimit, Target = BuffTarget.InventoryGroup,
        TargetId = new("inventoryGroups", InventoryGroupType.Goods.Value), Addition = amount,
    };
}
