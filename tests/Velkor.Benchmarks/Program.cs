using BenchmarkDotNet.Running;
using SkiaSharp;
using Velkor.Benchmarks;

// as the app does
SKGraphics.Init();

// "bars" measures all that has a bar; "quick" and "frames", with or without names, are for a machine that others use as well; "opening" may be given a folder for its frames; "profile" renews what the published start is compiled by; anything else goes to BenchmarkDotNet
if (args is ["quick", .. var names]) SideBySide.Run(names);
else if (args is ["frames", .. var drawn]) FrameTimes.Run(drawn);
else if (args is ["bars", .. var rows]) return Bars.Run(rows);
else if (args is ["opening", .. var folder]) OpeningFrames.Run(folder.FirstOrDefault());
else if (args is ["profile"]) StartProfile.Renew();
else if (args is [FirstTimes.Name]) FirstTimes.Run();
else BenchmarkSwitcher.FromAssembly(typeof(StageBenchmark).Assembly).Run(args);
return 0;
