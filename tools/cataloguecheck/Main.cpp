#include "server/Catalogue.h"
#include <iostream>

// Reads what an operator tunes, so that a mistake in it ends the build: cataloguecheck content/server
int main(int count, char **arguments) {
    if (count != 2) return 2;
    try {
        OrdovaServer::Catalogue::Read(arguments[1]);
        return 0;
    } catch (const std::exception &fault) {
        std::cerr << fault.what() << "\n";
        return 1;
    }
}
