/*
 * Breaks the storage under a running server and checks that the game stays consistent and usable.
 * The tests reach the Database through the game to limit its size, end its transaction or lose its
 * folder. They then look at the answers and at Game.Problem, which names the current trouble and
 * is null once it has passed.
 */
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class FullDiskTests
{
    [Fact]
    public async Task What_can_not_be_saved_has_not_happened()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var before = await client.Ask(new PlayerGameStateRequest());

        // SQLite does not set the limit below the present size, so 1 freezes the file as it is.
        // The long texts need new pages and fail, while reading still works.
        await LimitDisk(1);
        Assert.Equal(StatusCode.InternalServerError, await client.Refuse(LongTexts()));
        Assert.Equal(before, await client.Ask(new PlayerGameStateRequest()));
        Assert.NotEmpty(server.Errors);
        server.Errors.Clear();

        Assert.Equal(WorldProblem.NoRoom, server.Game.Problem);

        await LimitDisk(int.MaxValue - 1);
        await client.Ask(LongTexts());

        // In pages; those already there stay.
        Task LimitDisk(int size) => server.Inside(game => game.Get<Database>()
            .Read(FormattableStringFactory.Create($"PRAGMA max_page_count = {size}"), row => row.GetInt64(0)));
    }

    [Fact]
    public async Task Work_that_can_not_even_be_undone_holds_up_nobody_else()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        await Assert.ThrowsAsync<AggregateException>(() => server.Inside(game =>
        {
            // The undo step has to be registered before the rollback, which ends the transaction
            // under the running work. Both the work and its undoing then fail, hence the
            // AggregateException.
            game.Get<Ledger>().OnUndo(() => throw new InvalidOperationException("Torn"));
            game.Get<Database>().Change($"ROLLBACK");
        }));
        await client.Ask(Add(Coins, 1));
    }

    [Fact]
    public async Task A_folder_that_is_gone_for_a_while_is_a_problem_for_as_long()
    {
        await using var server = await TestServer.Start();
        var folder = server.Folder.FullName;

        Directory.Move(folder, $"{folder}-away");
        // The problem is found by looking, so each move of the folder is followed by a check
        // before Problem is read.
        server.Game.Get<Database>().CheckProblem();
        Assert.Equal(WorldProblem.NoAccess, server.Game.Problem);

        Directory.Move($"{folder}-away", folder);
        server.Game.Get<Database>().CheckProblem();
        Assert.Null(server.Game.Problem);
    }
}
