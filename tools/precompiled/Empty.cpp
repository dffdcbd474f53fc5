// The source file of the targets that only own a precompiled header.
