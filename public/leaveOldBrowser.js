// Runs only in browsers without ES modules, where the application cannot start.
location.replace('/unsupported.html');
