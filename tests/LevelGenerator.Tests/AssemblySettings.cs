// The key is a static setting.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
