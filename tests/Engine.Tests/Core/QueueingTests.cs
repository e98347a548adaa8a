using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Core;

public sealed class QueueingTests
{
    [Fact]
    public async Task Turns_come_one_by_one_and_whoever_gives_up_holds_nobody_up()
    {
        var queue = new QueueingService();
        var always = TestContext.Current.CancellationToken;
        using var patience = new CancellationTokenSource();
        var first = await queue.QueueAsync(QueuingServiceGroup.Dialogs, always);
        var second = queue.QueueAsync(QueuingServiceGroup.Dialogs, patience.Token);
        var third = queue.QueueAsync(QueuingServiceGroup.Dialogs, always);
        using var other = await queue.QueueAsync(QueuingServiceGroup.Default, always);

        patience.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => second);
        Assert.False(third.IsCompleted);

        first.Dispose();
        (await third).Dispose();
        Assert.True(queue.QueueAsync(QueuingServiceGroup.Dialogs, always).IsCompleted);
    }
}
