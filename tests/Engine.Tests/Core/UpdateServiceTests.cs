using Kestrel.Tidewood.Engine.Tests.Ui;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Tests.Core;

public sealed class UpdateServiceTests : IUpdateCallback
{
    readonly List<float> calls = [];

    void IUpdateCallback.OnUpdate(float deltaTime) => calls.Add(deltaTime);

    [Fact]
    public void A_second_lasts_as_long_on_a_slow_machine()
    {
        using var game = new TestGame();
        game.Host.Stage.Tools.Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
        for (var frame = 0; frame < 7; frame++) game.Host.Frame(.4);
        Assert.Equal([1.4f, 1.2f, 1.2f], calls.Select(delta => MathF.Round(delta, 3)));
    }
}
