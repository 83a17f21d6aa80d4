// The federation ends here: hand the token to the window that asked for it, and go.
try {
  const query = new URLSearchParams(location.search)
  const aut = query.get('AUT') || query.get('aut')
  if (aut && opener) opener.postMessage({ aut }, location.origin)
} finally {
  close()
}
