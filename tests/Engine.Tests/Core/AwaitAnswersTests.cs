using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Core;

public sealed class AwaitAnswersTests
{
    [Fact]
    public void A_chain_of_requests_needs_no_frame_and_a_missing_answer_holds_up_none()
    {
        using var loop = new GameLoop();
        var chain = AskThriceAsync();
        loop.AwaitAnswers(TimeSpan.FromMinutes(1));
        Assert.True(chain.IsCompletedSuccessfully);

        _ = loop.Outside(new TaskCompletionSource().Task);
        loop.AwaitAnswers(TimeSpan.FromMilliseconds(1));
        Assert.Equal(1, loop.OutsideWork);

        async Task AskThriceAsync()
        {
            for (var i = 0; i < 3; i++) await loop.Outside(Task.Delay(1));
        }
    }
}
