namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Lets one piece of work at a time touch the world, so that no feature needs a lock. Whoever comes while nobody works
/// is served on the spot; all who come meanwhile make up the next round. A round reaches the disk as one.
/// </summary>
sealed class Turns(Ledger ledger, Clock clock)
{
    readonly Lock gate = new();
    List<Turn> waiting = [], round = [];
    bool isRunning;

    /// <summary>Completes when the work is done and what it changed is on the disk.</summary>
    public Task Take(Action work)
    {
        var turn = new Turn(work);
        lock (gate)
        {
            waiting.Add(turn);
            if (isRunning)
                return turn.Task;
            isRunning = true;
        }
        RunRound();
        return turn.Task;
    }

    public async Task<T> Take<T>(Func<T> work)
    {
        T result = default!;
        await Take(() => { result = work(); });
        return result;
    }

    void RunRound()
    {
        lock (gate)
            (waiting, round) = (round, waiting);

        try
        {
            foreach (var turn in round)
            {
                clock.Advance();
                turn.Run(ledger);
            }
            ledger.Commit();
            foreach (var turn in round)
                turn.End();
        }
        catch (Exception e)
        {
            // What can't be saved can't be kept, not even in part.
            ledger.Abandon();
            foreach (var turn in round)
                turn.TrySetException(e);
        }
        round.Clear();

        lock (gate)
        {
            isRunning = waiting.Count > 0;
            if (!isRunning)
                return;
        }
        // Others have come: the first caller has done its share.
        ThreadPool.UnsafeQueueUserWorkItem(turns => turns.RunRound(), this, preferLocal: false);
    }

    /// <summary>Its task continues elsewhere, so that nobody's answer waits for what another does with his.</summary>
    sealed class Turn(Action work) : TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        Exception? failure;

        public void Run(Ledger ledger)
        {
            try
            {
                work();
                ledger.Keep();
            }
            catch (Exception e)
            {
                ledger.Undo();
                failure = e;
            }
        }

        public void End()
        {
            if (failure is null)
                SetResult();
            else
                SetException(failure);
        }
    }
}
