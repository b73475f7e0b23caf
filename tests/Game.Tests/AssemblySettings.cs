// Tests share the process-wide world and therefore take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
