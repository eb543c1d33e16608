// Tells that the browser is too old. `index.html` loads it for such browsers only, so it keeps to what they know.
(function () {
  var browser = document.currentScript.getAttribute('data-browser');
  var MESSAGE =
    'You are using {browser}, which may not fully support all features of this app. For the best experience, please update to iOS 16+ or Safari 16+.';

  function add(parent, name, style, text) {
    var element = parent.appendChild(document.createElement(name));
    element.style.cssText = style;
    if (text) element.textContent = text;
    return element;
  }

  function show(texts) {
    var title = texts['Unsupported Version'] || 'Unsupported Version';
    // Beside the body, which a start that fails writes over.
    var place =
      'position:fixed;z-index:99999;top:0;left:0;width:100%;height:100%;margin:0;border:0;padding:0';
    var backdrop = add(document.documentElement, 'div', place + ';background:#0009');
    var box = add(backdrop, 'div', 'max-width:300px;margin:25vh auto;padding:24px;border-radius:14px');
    box.style.cssText += ';background:#fff;color:#111;font:15px/1.5 system-ui,sans-serif';
    box.setAttribute('role', 'alertdialog');
    box.setAttribute('aria-label', title);
    add(box, 'h2', 'margin:0;font-size:18px;color:inherit', title);
    add(box, 'p', 'margin:8px 0 16px', (texts[MESSAGE] || MESSAGE).replace('{browser}', browser));
    var look = 'width:100%;padding:10px;border:0;border-radius:10px;background:#111;color:#fff;font:inherit';
    var button = add(box, 'button', look, texts.OK || 'OK');
    button.focus();
    // A newer browser may say that it is an old one. There, what opens later lies above, whatever its z-index.
    function lift(event) {
      if (event.target === backdrop) return;
      backdrop.hidePopover();
      backdrop.showPopover();
    }
    if (backdrop.showPopover) {
      backdrop.popover = 'manual';
      backdrop.showPopover();
      document.addEventListener('toggle', lift, true);
    }
    backdrop.onclick = function (event) {
      if (event.target !== backdrop && event.target !== button) return;
      document.removeEventListener('toggle', lift, true);
      backdrop.remove();
    };
  }

  var language = localStorage.getItem('language');
  if (!/^(pt|es|ru|fr|de)$/.test(language)) return show({});
  var request = new XMLHttpRequest();
  request.open('GET', 'assets/i18n/' + language + '.json');
  request.responseType = 'json';
  request.onloadend = function () {
    show(request.response || {});
  };
  request.send();
})();
