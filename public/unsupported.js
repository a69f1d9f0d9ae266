// Runs in outdated browsers, so it must use neither modules nor recent syntax and APIs.
document.getElementById('user-agent').appendChild(document.createTextNode(navigator.userAgent));
document.getElementById('vendor').appendChild(document.createTextNode(navigator.vendor || ''));
