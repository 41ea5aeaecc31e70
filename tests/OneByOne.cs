using Xunit.Sdk;
using Xunit.v3;

// Every client is a process of its own and keeps process-wide state, so tests run one after another.
[assembly: Parallelization(Mode = ParallelMode.None)]
