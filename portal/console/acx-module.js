// The local service's administrator console: a classic script that implements what the application calls, with a list
// of users as its one real view. It builds its elements with DOM methods, because the page enforces Trusted Types.
globalThis.ACX_MOD = (() => {
  const titles = new Map([
    ['manage-users', 'Manage Users'],
    ['dlp', 'Data Loss Protection'],
    ['auth-management', 'Single Sign-on Settings'],
  ]);

  /** What the application passed to `init`. */
  let settings;

  function element(tag, ...children) {
    const created = document.createElement(tag);
    created.append(...children);
    return created;
  }

  async function fetchUsers(page) {
    const address = `${settings.acxUrl}/services/${settings.serviceGuid}/users?page=${page}&pageSize=100`;
    const response = await fetch(address, { credentials: 'include' });
    return response.json();
  }

  /** The users from this page on. An expired session is renewed once. */
  async function loadUsers(page = 1) {
    let answer = await fetchUsers(page);
    if (answer.responseStatus?.errorCode === '800') {
      await settings.sessionRequester((sessionId) => {
        settings.sessionId = sessionId;
      });
      answer = await fetchUsers(page);
    }
    if (answer.responseStatus) throw answer.responseStatus;
    return page < answer.totalPages ? [...answer.results, ...(await loadUsers(page + 1))] : answer.results;
  }

  function tableRow(tag, texts) {
    const cells = texts.map((text) => element(tag, text));
    for (const cell of cells) cell.style.cssText = 'padding: 6px 12px 6px 0';
    cells.at(-1).style.overflowWrap = 'normal';
    const row = element('tr', ...cells);
    row.style.cssText = `border-bottom: 1px solid var(--line); font-weight: ${tag === 'th' ? 600 : 400}`;
    return row;
  }

  function usersView() {
    const holder = element('div', 'Loading users...');
    const showUsers = (users) => {
      const rows = users.map(({ emailAddress, firstName, lastName, serviceUserGroupType }) =>
        tableRow('td', [emailAddress, `${firstName ?? ''} ${lastName ?? ''}`, serviceUserGroupType]),
      );
      const head = element('thead', tableRow('th', ['Email address', 'Name', 'Group']));
      holder.replaceChildren(element('table', head, element('tbody', ...rows)));
    };
    loadUsers().then(showUsers, ({ message }) => holder.replaceChildren(`The users could not be loaded. ${message}`));
    return holder;
  }

  const settingsView = () =>
    element(
      'div',
      element('p', `Gateway: ${settings.gatewayGuid}`),
      element('p', `Message rule: ${settings.messageRuleGuid}`),
    );

  function supportButton() {
    const button = element('button', 'Write to support');
    button.className = 'btn btn-normal';
    const data = { module: 'm', folder: 'am', action: 'c', guid: null };
    button.onclick = () =>
      settings.webappCallback({ options: { event: 'app:set:route', data, extraOptions: { to: 'support' } } });
    return button;
  }

  return {
    init(given) {
      settings = given;
    },

    showViewById(guid) {
      const content = guid === 'manage-users' ? usersView() : settingsView();
      const view = element('section', element('h1', titles.get(guid) ?? guid), content, supportButton());
      view.dataset.view = guid;
      view.style.cssText = 'display: grid; justify-items: start; gap: 16px; overflow-wrap: anywhere';
      settings.dom.replaceChildren(view);
    },

    /** Somebody who signed in to the console alone has no account to write from. */
    setIsAcxLogin(isAcxLogin) {
      for (const button of settings.dom.querySelectorAll('button')) button.disabled = isAcxLogin;
    },

    destroy(dom) {
      dom.replaceChildren();
    },
  };
})();
