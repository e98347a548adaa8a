namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Runs work on the world one turn at a time, so that no feature needs a lock. When idle, a turn runs on its caller's
/// thread; turns that arrive meanwhile make up the next round. Each round is one database transaction.
/// </summary>
sealed class Turns(Ledger ledger, Clock clock, Schedule schedule)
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
                schedule.RunDue();
                turn.Run(ledger);
            }
            clock.SaveWithChanges();
            ledger.Commit();
            foreach (var turn in round)
                turn.End();
        }
        catch (Exception e)
        {
            // The round is one transaction, so all of its turns fail.
            var failure = RollBack(e);
            foreach (var turn in round)
                turn.TrySetException(failure);
        }
        round.Clear();

        lock (gate)
        {
            isRunning = waiting.Count > 0;
            if (!isRunning)
                return;
        }
        // The next round runs on the pool, so that this caller isn't kept for other people's work.
        ThreadPool.UnsafeQueueUserWorkItem(turns => turns.RunRound(), this, preferLocal: false);
    }

    /// <summary>Whatever happens there, later rounds must run.</summary>
    Exception RollBack(Exception cause)
    {
        try
        {
            ledger.Rollback();
            return cause;
        }
        catch (Exception further)
        {
            return new AggregateException(cause, further);
        }
    }

    /// <summary>Continuations run asynchronously, so that one caller can't delay the rest of the round.</summary>
    sealed class Turn(Action work) : TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        Exception? failure;

        public void Run(Ledger ledger)
        {
            try
            {
                ledger.Step(work);
            }
            catch (Exception e)
            {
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
