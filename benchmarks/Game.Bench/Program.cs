/*
 * Runs the benchmark named by the first argument, or without arguments all of them in turn except
 * the printing of first openings; an unknown name runs nothing.
 */
using Kestrel.Tidewood.Game.Bench;

// ./bench Game [design | answers | visits | dialogs | chat | hour | months]
if (args is [] or ["design"]) DesignLoading.Run();
if (args is [] or ["answers"]) Answers.Run();
if (args is [] or ["visits"]) Visits.Run();
if (args is [] or ["dialogs"]) Dialogs.Run();
if (args is [Dialogs.FirstOpenings]) Dialogs.PrintFirstOpenings();
if (args is [] or ["chat"]) LongChat.Run();
if (args is [] or ["hour"]) HourOfPlay.Run();
// "months 90" plays 90 days; without a number it is 60.
if (args is [] or ["months", ..]) Months.Run(args.Length > 1 ? int.Parse(args[1]) : 60);
