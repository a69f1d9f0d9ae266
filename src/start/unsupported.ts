import '../view/styles/index.css';

document.getElementById('user-agent')!.textContent = `* ${navigator.userAgent}`;
document.getElementById('vendor')!.textContent = `* ${navigator.vendor}`;
