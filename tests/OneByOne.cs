using Xunit.Sdk;
using Xunit.v3;

// The client keeps process-wide state, so tests must not run in parallel.
[assembly: Parallelization(Mode = ParallelMode.None)]
