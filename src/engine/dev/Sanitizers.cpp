// Keeps the sanitizers from blaming us for what libraries do.

#ifdef __SANITIZE_ADDRESS__

// What a graphics driver keeps in its globals would count as lost once it is unloaded.
extern "C" int dlclose(void*) { return 0; }

// The library of digests keeps a little for each thread that has used it.
extern "C" const char* __lsan_default_suppressions() { return "leak:libcrypto\n"; }

#endif

#ifdef __SANITIZE_THREAD__

// Graphics drivers that paint with the processor have threads of their own.
extern "C" const char* __tsan_default_suppressions() { return "race:_dri.so\n"; }

#endif
