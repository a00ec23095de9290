// toasts and the busy overlay are drawn into the app's root
globalThis.document?.body.insertAdjacentHTML('beforeend', '<div id="app"></div>')
