using BenchmarkDotNet.Running;
using Velkor.Benchmarks;

// "quick" and "frames", with or without names, are for a machine that others use as well; "rest" needs a display; "opening" may be given a folder for its frames; anything else goes to BenchmarkDotNet
if (args is ["quick", .. var names]) SideBySide.Run(names);
else if (args is ["frames", .. var drawn]) FrameTimes.Run(drawn);
else if (args is ["rest"]) Rest.Run();
else if (args is ["opening", .. var folder]) OpeningFrames.Run(folder.FirstOrDefault());
else BenchmarkSwitcher.FromAssembly(typeof(StageBenchmark).Assembly).Run(args);
