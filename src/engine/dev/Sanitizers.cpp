// Keeps the leak check from blaming us for what libraries hold until the end.

#ifdef __SANITIZE_ADDRESS__

// What a graphics driver keeps in its globals would count as lost once it is unloaded.
extern "C" int dlclose(void*) { return 0; }

// The library of digests keeps a little for each thread that has used it.
extern "C" const char* __lsan_default_suppressions() { return "leak:libcrypto\n"; }

#endif
