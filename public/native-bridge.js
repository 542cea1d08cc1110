// A host shell answers this address with its own bridge. In a browser there is none.
