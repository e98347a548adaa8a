using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Marks a feature's method <c>void Run(long subject)</c> as what the <see cref="Schedule"/> calls.</summary>
/// <param name="name">Stored in the schedule. It never changes.</param>
[AttributeUsage(AttributeTargets.Method)]
sealed class JobAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// Stored jobs for what must happen at a time whether anybody plays or not. They run before any later turn, in order
/// of time and with the clock at their time, also after the server was off.
/// </summary>
sealed class Schedule(Database database, Ledger ledger, Clock clock, Features features)
{
    const int RetrySeconds = 60;

    /// <summary>No job is due before this time. It spares most turns the query.</summary>
    int quietUntil;

    /// <summary>Up to when jobs have run. Nothing is scheduled before it, so the clock never steps back.</summary>
    int doneUntil;

    bool isRunningJob;

    Dictionary<string, Action<long>> Jobs => field ??= features.MethodsWith<JobAttribute>().ToDictionary(
        job => job.Attribute.Name, job => job.Method.CreateDelegate<Action<long>>(job.Feature));

    /// <summary>Plans a job, or moves it: each job is planned at most once for a subject.</summary>
    /// <param name="subject">The id of what it concerns, such as a player. It may be gone when the job runs.</param>
    public void Set(string job, long subject, int time)
    {
        if (!Jobs.ContainsKey(job))
            throw new ArgumentException($"No feature has the job \"{job}\".", nameof(job));
        // A job that planned another for its own second could do so without end.
        Insert(job, subject, Math.Max(time, isRunningJob ? clock.Now + 1 : doneUntil));
    }

    public void Cancel(string job, long subject) =>
        database.Change($"DELETE FROM schedule WHERE job = {job} AND subject = {subject}");

    /// <summary>
    /// Each job is a step of its own. One that fails is tried again later and holds up no other. One that a host has
    /// entered for a time long past is due now: in 1970, everybody would still be new to their guild.
    /// </summary>
    public void RunDue()
    {
        while (quietUntil <= clock.Now)
        {
            var next = database.Read($"SELECT job, subject, time FROM schedule ORDER BY time, rowid LIMIT 1",
                row => new Entry(row.GetString(0), row.GetInt64(1), row.GetInt32(2))).FirstOrDefault();
            ledger.OnUndo(() => quietUntil = 0);
            quietUntil = next?.Time ?? int.MaxValue;
            if (next?.Time < clock.LastPlayed)
                ledger.Step(() => Insert(next.Job, next.Subject, clock.Now));
            else if (next?.Time <= clock.Now && !ledger.TryStep(() => Run(next), $"The job \"{next.Job}\""))
                ledger.Step(() => Insert(next.Job, next.Subject, clock.Now + RetrySeconds));
        }
        doneUntil = clock.Now;
    }

    void Run(Entry entry) => clock.RunAt(entry.Time, () =>
    {
        Cancel(entry.Job, entry.Subject);
        isRunningJob = true;
        try
        {
            Jobs[entry.Job](entry.Subject);
            ledger.Flush(); // Listeners hear the job's facts at the job's time.
        }
        finally
        {
            isRunningJob = false;
        }
    });

    void Insert(string job, long subject, int time)
    {
        database.Change($"INSERT OR REPLACE INTO schedule VALUES ({job}, {subject}, {time})");
        quietUntil = Math.Min(quietUntil, time);
    }

    sealed record Entry(string Job, long Subject, int Time);
}
