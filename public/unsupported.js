// Old browsers come to this page: it does without modules, and without anything that is younger than they are.
document.getElementById('user-agent').appendChild(document.createTextNode(navigator.userAgent));
document.getElementById('vendor').appendChild(document.createTextNode(navigator.vendor || ''));
